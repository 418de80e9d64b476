namespace Dawnmere.Game;

/// <summary>The equipment set of the masters.</summary>
public class ZhuZaiEquipManager
{
    private const int MaxLevel = 99;

    private static readonly ZhuZaiEquipManager Instance = new();

    /// <summary>Items that the windows of the scripts are showing.</summary>
    public int PoSunEquipID, JiHuoEquipID, ShengJiEquipID;

    public static ZhuZaiEquipManager GetInstance() => Instance;

    /// <summary>Returns the number of pieces that are not broken, and their lowest level.</summary>
    public List<int> GetAcitveAndLevel(Dictionary<int, ZhuZaiEquipInfo> Dic)
    {
        if (Dic.Count == 0)
            return [0, 1];
        var whole = Dic.Values.Where(static piece => piece.NaiJiuDu >= 1).ToList();
        return [whole.Count, whole.Select(static piece => piece.Level).Append(MaxLevel).Min()];
    }
}
