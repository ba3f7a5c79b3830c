using System.Net.Sockets;
using System.Text;

namespace Hollowmere.Core.Tests;

public sealed class ContentShelfTests : IDisposable
{
    readonly TemporaryFolder folder = new();
    readonly ContentShelf shelf;

    public ContentShelfTests()
    {
        Directory.CreateDirectory(folder["data"]);
        Directory.CreateDirectory(folder["words"]);
        File.WriteAllText(folder["data/grüne Eule.txt"], "hoot");
        File.WriteAllText(folder["secret.txt"], "hoot");
        shelf = new(new(folder.Path));
    }

    public void Dispose()
    {
        shelf.Dispose();
        folder.Dispose();
    }

    [Theory]
    [InlineData("GET /assets.1.0.0/gr%C3%BCne%20Eule.txt HTTP/1.1\r\nHost: here\r\n\r\n", 200)]
    [InlineData("GET /assets.1.0.0/../secret.txt HTTP/1.1\r\n\r\n", 404)]
    [InlineData("GET /assets.1.0.0/..%2Fsecret.txt HTTP/1.1\r\n\r\n", 404)]
    [InlineData("GET /assets.1.0.0/%00 HTTP/1.1\r\n\r\n", 404)]
    [InlineData("GET @elsewhere/assets.1.0.0/gr%C3%BCne%20Eule.txt HTTP/1.1\r\n\r\n", 400)]
    [InlineData("DELETE /assets.1.0.0/gr%C3%BCne%20Eule.txt HTTP/1.1\r\n\r\n", 400)]
    [InlineData("GET /assets.1.0.0/gr%C3%BCne%20Eule.txt HTTP/1.1\r\nHos", 400)]
    [InlineData("\r\n\r\n", 400)]
    public void Only_a_whole_request_for_a_served_file_gets_it(string request, int status)
    {
        using var dawdler = Connect();
        using var customer = Connect();
        foreach (var one in Encoding.ASCII.GetBytes(request)) customer.Client.Send([one]);
        var answer = new StreamReader(customer.GetStream());
        customer.Client.Shutdown(SocketShutdown.Send);

        var text = answer.ReadToEnd();
        Assert.StartsWith($"HTTP/1.1 {status} ", text);
        Assert.Equal(status == 200, text.EndsWith("\r\n\r\nhoot", StringComparison.Ordinal));
    }

    [Fact]
    public void A_closed_shelf_lets_go_of_its_port_and_its_customers()
    {
        using var dawdler = Connect();
        shelf.Dispose();

        Assert.True(dawdler.Client.Poll(TimeSpan.FromSeconds(10), SelectMode.SelectRead));
        using var next = new ContentShelf(new(folder.Path), new Uri(shelf.Url).Port);
    }

    TcpClient Connect() => new("127.0.0.1", new Uri(shelf.Url).Port) { NoDelay = true, ReceiveTimeout = 10_000 };
}
