using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>One upgrade level of a companion.</summary>
[ProtoContract, Table("FaShen/FaShenStarInfo", "FaShenStarInfo", UniqueColumns = "Level StarLevel")]
public sealed class FaShenStarInfoVO : XmlRow
{
    [ProtoMember(1)] public int ID;
    [ProtoMember(2)] public int FaShenType;
    [ProtoMember(3)] public string FaShenName = "";
    [ProtoMember(4)] public int Level;
    [ProtoMember(5)] public int StarLevel; // 1 to 10 within the level
    [ProtoMember(6)] public int StarNeedJinBi;
    [ProtoMember(7)] public string Property = "";
    [ProtoMember(8), ForeignKey("Magics")] public string HeTiJi = ""; // joint skills with the owner, by the owner's occupation
    [ProtoMember(9), ForeignKey("Magics")] public string FaShenSkill = "";
    [ProtoMember(10)] public string FaShenTou = ""; // "occupation,sex" of the look
    [ProtoMember(11), ForeignKey("Goods", IsFirstOfEntry = true)] public string FaShenMoXing = "";
    [ProtoMember(12)] public string FaShenBeiShi = "";
    [ProtoMember(13)] public string HotExtended = "";

    public int Occ { get; private set; }

    public int Sex { get; private set; }

    /// <summary>Skills that the companion casts together with its owner, by the owner's occupation.</summary>
    public Dictionary<int, int> ComSkills { get; private set; } = [];

    /// <summary>Returns the joint skill for the owner's occupation, then the companion's own three. -1 if missing.</summary>
    public int[] GetSkills(int occupation)
    {
        int[] skills = [-1, -1, -1, -1];
        if (HeTiJi.Length > 0 && ComSkills.TryGetValue(occupation, out var common))
            skills[0] = common;
        if (FaShenSkill.Length > 0)
            foreach (var (index, skill) in FaShenSkill.Split(',').Take(3).Index())
                skills[index + 1] = LibExt.SafeToInt32(skill, 0);
        return skills;
    }

    /// <summary>Compares a skill with the previous ones: 0 for no improvement, 1 for a higher level, 2 for a new skill.</summary>
    public static int GetNextSkillType(IEnumerable<int> previous, int current)
    {
        if (ConfigMagicInfos.GetMaigcInfoVOByCode(current) is not { } skill)
            return 0;
        var known = previous.Select(ConfigMagicInfos.GetMaigcInfoVOByCode).FirstOrDefault(row => row?.SkillType == skill.SkillType);
        return known == null ? 2 : known.Level < skill.Level ? 1 : 0;
    }

    protected internal override void Complete()
    {
        var look = FaShenTou.Split(',');
        (Occ, Sex) = (LibExt.SafeToInt32(look[0], 0), LibExt.SafeToInt32(look.ElementAtOrDefault(1), 0));
        ComSkills = HeTiJi.Split(',').Select(static skill => LibExt.SafeToInt32(skill, 0)).Index().ToDictionary();
    }
}

public sealed class ListFaShenStarInfoVO : ProtBufList<FaShenStarInfoVO>;
