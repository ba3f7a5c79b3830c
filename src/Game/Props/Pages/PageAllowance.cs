namespace Hollowmere.Game;

/// <summary>The memory that all pictures of one page may take together. They spend it on the threads that decode them.</summary>
sealed class PageAllowance
{
    long bytesLeft = 128 << 20;

    /// <exception cref="InvalidDataException">There is not enough left for this picture.</exception>
    public byte[] Admit(byte[] picture) => Interlocked.Add(ref bytesLeft, -picture.Length - PictureFile.DecodedBytes(picture)) >= 0
        ? picture
        : throw new InvalidDataException("The page's pictures are too large together.");
}
