namespace Hollowmere.Core;

/// <summary>A service that is filled from a file. Loading replaces all that it held.</summary>
public interface ILoaded<in T>
{
    void Load(T data);
}
