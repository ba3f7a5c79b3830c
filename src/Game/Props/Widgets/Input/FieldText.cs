namespace Hollowmere.Game;

static class FieldText
{
    extension(TextBox box)
    {
        /// <summary>What stands in the field, without the blanks around it.</summary>
        public string Trimmed => box.Text?.Trim() ?? "";
    }
}
