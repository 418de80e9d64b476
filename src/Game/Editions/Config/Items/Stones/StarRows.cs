namespace Dawnmere.Game;

// Rows of star cores and the world book, for scripts.

/// <summary>A bonus for a combination of star cores.</summary>
public sealed class StarCombinationVo : XmlRow
{
    [Column] public int ID;
    [Column] public int CoreStar;
    [Column("Combine", IsReadByRow = true)] public List<List<int>>? CombineList;
    [Column] public string AwardAttributes = "";
    [Column] public int SkillID;

    protected override void Complete(XElement element)
    {
        if (element.GetAttributeStr("Combine") is { Length: > 0 } cell)
            CombineList = [.. cell.Split('|', StringSplitOptions.RemoveEmptyEntries)
                .Select(static cores => cores.Split(',').Select(ConvertExt.SafeConvertToInt32).ToList())];
    }
}

/// <summary>A slot of the star chart.</summary>
public sealed class XingPanSlotVo : XmlRow
{
    [Column] public int ID;
    [Column] public int Condition;
    [Column] public int Requirements;
    [Column] public string Text = "";

    /// <summary>Same as CopyFrom. Scripts use this spelling.</summary>
    public void CopeFrom(XElement? element) => CopyFrom(element);
}

/// <summary>A level of the world book.</summary>
public sealed class ShiJieShuVo : XmlRow
{
    [Column] public int Lv;
    [Column] public int NextLvExp;
    [Column] public string AttributeAward = "";
    [Column] public string OpenSlotID = ""; // range "from,to" of the slots that it unlocks
    public int OpenSlotMin, OpenSlotMax;
    public int NeedExp; // set by scripts

    protected override void Complete(XElement element)
    {
        var slots = Array.ConvertAll(OpenSlotID.Split(','), ConvertExt.SafeConvertToInt32);
        OpenSlotMin = slots[0];
        OpenSlotMax = slots.Length > 1 ? slots[1] : slots[0];
    }
}

/// <summary>A slot of the world book: it gives items and then has a cooldown.</summary>
public sealed class ShiJieShuSlotVo : XmlRow
{
    [Column] public int SlotID;
    [Column] public string Pic = ""; // image name; its extension is removed
    [Column] public int CD;
    [Column] public string Goods = "";
    public int OpenLv; // set by scripts

    protected override void Complete(XElement element)
    {
        if (Pic.Length >= 4)
            Pic = Pic[..^4];
    }
}
