namespace Dawnmere.Game;

/// <summary>How heroes grow.</summary>
[Pending]
public sealed partial class ConfigFaShenStarInfo : ListTable<ConfigFaShenStarInfo, FaShenStarInfoVO>
{
    public List<FaShenStarInfoVO>? ListFaShenStarInfoVOCfg => Rows;

    public Dictionary<int, FaShenStarInfoVO> DictFaShenStarInfoVOCfg => RowsById;

    public FaShenStarInfoVO? GetFaShenStarInfoVODataById(int id) => RowsById.GetValueOrDefault(id);
}
