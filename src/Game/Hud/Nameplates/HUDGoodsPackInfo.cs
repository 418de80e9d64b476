namespace Dawnmere.Game;

/// <summary>Nameplate of an item on the ground.</summary>
public sealed class HUDGoodsPackInfo : Nameplate
{
    private protected override void AddParts()
    {
        AddLine(textName!, [], []);
        AddImage(spriteChengHao);
    }
}
