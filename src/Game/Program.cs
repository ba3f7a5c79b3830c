namespace Hollowmere.Game;

static class Program
{
    static void Main() { }
}
