/*
 * Divides the time to load the string table and the catalogues by the time to parse the same bytes
 * as XML, so the figure shows what is added on top of parsing. Run first reads the files into
 * memory, which keeps the disk out of the times, and hands LoadAll and ReadAll to Ratio, which
 * calls them in turns. Both parse through Read.
 */
using System.Xml.Linq;

namespace Hollowmere.Bench;

/// <summary>What the catalogues and the string table cost beyond the reading of their XML.</summary>
sealed class CatalogueBenchmark : Benchmark
{
    public override IEnumerable<Figure> Run()
    {
        var clock = new Clock();
        var config = new PlatformConfig { DataDirectory = Path.GetTempPath() };
        var services = new StandardServiceLocator(new(new(), config, clock, new(clock), new(), new(1), Scenes: null!));
        var content = ContentFolder.Find();
        var words = content.Read("XMLData/StringTable.en.xml")!;
        var catalogues = new (string Name, ILoaded<XDocument> Service, bool HasWords)[]
        {
            ("Customization", services.CustomizationService, true), ("Shop", services.ShopService, true),
            ("Achievements", services.AchievementService, true), ("Cauldron", services.CauldronService, true),
            ("HomeLiveTiles", services.LiveTilesService, true), ("Taunts", services.TauntService, true),
            ("PlayerStatistics", services.PlayerStatisticsService, true), ("Promotions/Promotions", services.PromotionsService, false),
            ("Characters", services.CharacterService, false), ("Backgrounds", services.BackgroundService, false),
            ("Houses", services.HouseService, false), ("Pets", services.PetService, false),
        }.Select(one => (File: content.Read($"XMLData/{one.Name}.xml")!, one.Service, one.HasWords)).ToList();

        yield return Ratio("catalogues and words loaded / merely read as XML", LoadAll, ReadAll, atMost: 2, rounds: 150);

        void LoadAll()
        {
            // The words go first, because the LocalizeXML calls below need the table loaded.
            services.LocalizationService.Load(words);
            foreach (var (file, service, hasWords) in catalogues)
            {
                // Parsed anew in each round: the result of LocalizeXML is not taken from a return
                // value, so it lands in the document, and a kept one would come in already
                // localized.
                var document = Read(file);
                if (hasWords) services.LocalizationService.LocalizeXML(document);
                service.Load(document);
            }
        }

        void ReadAll()
        {
            Read(words);
            catalogues.ForEach(one => Read(one.File));
        }
    }

    static XDocument Read(byte[] file) => XDocument.Load(new MemoryStream(file));
}
