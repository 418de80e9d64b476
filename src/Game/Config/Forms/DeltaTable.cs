namespace Dawnmere.Game;

/// <summary>Loads the delta-coded form of a table from the bundle that holds those.</summary>
internal static class DeltaTable
{
    /// <param name="file">The coded file.</param>
    /// <param name="table">The table's class, which has a reader of its own.</param>
    /// <param name="parse">Runs that reader.</param>
    /// <param name="fallback">Reads the source instead when there is no coded file.</param>
    public static void Load(string file, Type table, Action<VOBinOperator> parse, Action? fallback = null)
    {
        try
        {
            if (XmlTable.FindAsset(XmlManager.GetOnlyFileName(file)!, Consts.GAME_RES_NAME_VO) is { } asset)
            {
                var reader = VOBinOperator.Instance(table);
                reader.SetBuffer(asset.Bytes);
                parse(reader);
            }
            else if (fallback != null && AssetBundleManager.GetAssetBundle(Consts.GAME_RES_NAME_VO) != null)
            {
                OBDebug.LogError("bin读取失败，开始尝试从XML读取该文件" + XmlManager.GetOnlyFileName(file));
                fallback();
            }
        }
        catch (Exception error)
        {
            OBDebug.LogException(error);
        }
    }
}
