using System.Text.Json;
using Hollowmere.PracticeServer;

namespace Hollowmere.Core.Tests;

public sealed class StoredAccountsTests
{
    [Fact]
    public void What_an_older_file_lacks_is_as_in_a_new_account()
    {
        const string Older = """[{ "Settings": {}, "Selections": {}, "Brew": {}, "Matches": {}, "Knows": {}, "Referrals": {} }]""";
        var read = JsonSerializer.Deserialize(Older, AccountJson.Default.ListAccount)!;

        Assert.Equal(Text([new() { Settings = new() }]), Text(read));
        Assert.Equal(new(), JsonSerializer.Deserialize("{}", ProfileJson.Default.SharedInfoProfile));

        static string Text(List<Account> accounts) => JsonSerializer.Serialize(accounts, AccountJson.Default.ListAccount);
    }
}
