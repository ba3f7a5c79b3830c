namespace Hollowmere.Game;

static class FieldText
{
    extension(TextBox box)
    {
        /// <summary>What stands in it, without the blanks around it.</summary>
        public string Trimmed => box.Text?.Trim() ?? "";
    }
}
