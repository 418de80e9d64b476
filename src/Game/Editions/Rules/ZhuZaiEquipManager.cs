namespace Dawnmere.Game;

/// <summary>The equipment of masters.</summary>
public class ZhuZaiEquipManager
{
    private const int Highest = 99;

    private static readonly ZhuZaiEquipManager Only = new();

    /// <summary>Pieces that the panels of the scripts are about.</summary>
    public int PoSunEquipID, JiHuoEquipID, ShengJiEquipID;

    public static ZhuZaiEquipManager GetInstance() => Only;

    /// <summary>How many pieces are whole, and the lowest level among them.</summary>
    public List<int> GetAcitveAndLevel(Dictionary<int, ZhuZaiEquipInfo> Dic)
    {
        if (Dic.Count == 0)
            return [0, 1];
        var whole = Dic.Values.Where(static piece => piece.NaiJiuDu >= 1).ToList();
        return [whole.Count, whole.Select(static piece => piece.Level).Append(Highest).Min()];
    }
}
