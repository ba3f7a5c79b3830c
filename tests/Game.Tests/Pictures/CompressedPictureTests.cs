/*
 * Builds a tiny KTX file in memory, decodes it and reads the colours back from a rendered window,
 * since decoding alone would not show that the picture is drawn.
 */
using Avalonia.Media.Imaging;
using SkiaSharp;

namespace Hollowmere.Game.Tests;

public class CompressedPictureTests
{
    [AvaloniaFact]
    public void A_ktx_file_is_drawn()
    {
        // One block of 4 x 4: the left half red, the right half blue.
        var file = new byte[76];
        ((byte[])[0xAB, .. "KTX"u8]).CopyTo(file, 0);
        (file[36], file[40], file[68], file[70]) = (4, 4, 0xF0, 0x0F);
        // Bytes 36 and 40 hold the width and height, and the block fills the last eight bytes.
        using var picture = PictureFile.Decode(file, new PixelSize(4, 4), Stretch.Fill);
        var window = new Window { Width = 100, Height = 100, Content = new Image { Source = picture } };
        window.Show();

        // Each of the four columns is 25 wide on screen, so 12 and 87 lie in the middle of the
        // outermost ones, away from blended edges.
        using var saved = new MemoryStream();
        window.CaptureRenderedFrame()!.Save(saved, PngBitmapEncoderOptions.Default);
        window.Close();
        using var screen = SKBitmap.Decode(saved.ToArray());
        Assert.Equal((new SKColor(255, 2, 2), new SKColor(2, 2, 255)), (screen.GetPixel(12, 50), screen.GetPixel(87, 50)));
    }
}
