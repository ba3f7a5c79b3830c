namespace Hollowmere.Gallery;

static class Program
{
    static void Main() { }
}
