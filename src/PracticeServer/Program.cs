namespace Hollowmere.PracticeServer;

static class Program
{
    static void Main() { }
}
