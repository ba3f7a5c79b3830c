namespace Hollowmere.Core.Tests;

public sealed class TimeTests
{
    [Theory]
    [InlineData(0, "0s", "0s", "00:00:00", "0", "0")]
    [InlineData(60, "1m, 0s", "01m, 0s", "00:01:00", "1m 0s", "1:00")]
    [InlineData(3599, "59m, 59s", "59m, 59s", "00:59:59", "59m 59s", "59:59")]
    [InlineData(3605, "1h, 5s", "01h, 00m, 5s", "01:00:05", "1h 0m", "1:00")]
    [InlineData(86400, "24h, 0s", "24h, 00m, 0s", "24:00:00", "1d 0h", "1:00")]
    public void Durations(int seconds, string words, string paddedWords, string digits, string twoUnits, string twoNumbers) => Assert.Equal(
        [words, paddedWords, digits, twoUnits, twoNumbers],
        [
            TimeUtils.ConvertToHMS(seconds), TimeUtils.ConvertToHMS(seconds, true, true), TimeUtils.ConvertToHMSWithZeros(seconds),
            TimeUtils.ConvertToDHMSwLargestTwoElements(seconds, true, false),
                TimeUtils.ConvertToDHMSwLargestTwoElements(seconds, false, false),
        ]);

    [Theory]
    [InlineData(10, 20, new[] { 10, 20, 21 }, new[] { 9, 22 })]
    [InlineData(350, 20, new[] { 350, 366, 1, 20 }, new[] { 21, 349 })]
    public void Yearly_windows(int start, int end, int[] inside, int[] outside) =>
        Assert.Equal(inside, inside.Concat(outside).Where(day => TimeUtils.IsDayInDateRange(day, start, end)));
}
