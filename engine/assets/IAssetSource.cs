namespace Engine;

/// <summary>
/// Where the reader of a text gets the assets that it names. Who can't give one says so at that place of the text; the
/// field then stays empty.
/// </summary>
interface IAssetSource
{
    EngineObject? Find(string name, Type type, TextPlace place);
}
