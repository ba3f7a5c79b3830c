namespace Hollowmere.Gallery;

/// <summary>How rehearsals and tools log in, in either layout.</summary>
static class TestLogin
{
    public static void LogInAsTester(this IUserService user, string? username, string? password) =>
        user.Login(username ?? "", password ?? "", Client.LoginType.Mobile, buildId: 99999);
}
