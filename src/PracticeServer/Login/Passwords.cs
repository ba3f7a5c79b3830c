namespace Hollowmere.PracticeServer;

/// <summary>
/// Hashes take a tenth of a second each, so they are made off the town's thread, and one at a time for each visitor. The town goes on
/// meanwhile: a name that was free may be taken when the answer comes. A visitor who has gone gets none.
/// </summary>
sealed class Passwords(TownBase town)
{
    const int MostWrongOnes = 3;

    // However many ask, the other cores stay free.
    readonly SemaphoreSlim hands = new(2);

    public void Hash(Visitor visitor, string password, Action<PasswordHash> then) =>
        Work(visitor, () => PasswordHash.Of(password, town.Options.HashRounds), then);

    /// <summary>Closes the connection after answering the third wrong password.</summary>
    public void Check(Visitor visitor, Account account, string password, Action<bool> then)
    {
        var known = account.Password;
        Work(visitor, () => known?.Matches(password) == true, matches =>
        {
            then(matches && account.Password == known);
            if (!matches && ++visitor.WrongPasswords >= MostWrongOnes) visitor.Close();
        });
    }

    void Work<T>(Visitor visitor, Func<T> hash, Action<T> then)
    {
        visitor.IsKeptWaiting = true;
        var hashing = town.Clock.InBackground(async () =>
        {
            await hands.WaitAsync();
            try { return visitor.IsGone ? default! : hash(); }
            finally { hands.Release(); }
        });
        town.Clock.After(Wait.For(hashing), () =>
        {
            visitor.IsKeptWaiting = false;
            if (!visitor.IsGone) town.AtTheGate(visitor, () => then(hashing.Result));
        }, town.Lifetime);
    }
}
