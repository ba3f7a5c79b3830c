namespace Hollowmere.Game;

/// <summary>What the wardrobe asks about a kind of thing that is worn. Scrolls and the name have ways of their own.</summary>
public static class Customization
{
    public enum SortOrder { Alphabetical = 1, Chronological }

    /// <summary>The server may replace the record at any time, so nobody keeps it.</summary>
    static UserSelections Selections => Services.UserService.Selections;

    extension(ItemType type)
    {
        public string GuiTag => ItemKind.Of(type).Heading;

        public ICustomizationData? Chosen => type.Find(Choice(type));

        public void Choose(int id)
        {
            Choice(type) = id;
            if (type == ItemType.UITheme) Services.ThemeService.LoadTheme(id, transition: true);
        }

        public ICustomizationData? Find(int id) => Services.CustomizationService.Find(type, id, Selections.character);

        /// <summary>What the player owns of the kind, and last "none" and "by chance" where they make sense.</summary>
        public List<ICustomizationData> Choices(string filter, SortOrder order)
        {
            var (kind, table) = (ItemKind.Of(type), Services.UserService.Inventory[type]);
            var owned = table.Where(entry => entry.Value > 0).Select(entry => type.Find(entry.Key)).OfType<ICustomizationData>()
                .Where(item => item.Name == "" || Fits(item));
            List<ICustomizationData> choices = order == SortOrder.Alphabetical
                ? [.. owned.OrderBy(item => item.Name, Alphabet.Order).ThenBy(item => item.id)]
                : [.. owned.OrderByDescending(item => item.id)];
            if (kind.HasNone) Append(UserSelections.NO_PET);
            if (kind.HasRandom && table.Count > 1) Append(UserSelections.RANDOM_SELECTION);
            return choices;

            bool Fits(ICustomizationData item) => Alphabet.Finds(filter, item.Name);

            void Append(int id)
            {
                if (type.Find(id) is { } item && Fits(item)) choices.Add(item);
            }
        }
    }

    static ref int Choice(ItemType type) => ref ItemKind.Of(type).Choice!(Selections);
}
