namespace Dawnmere.Game;

/// <summary>What hangs over goods on the ground.</summary>
public sealed class HUDGoodsPackInfo : Nameplate
{
    private protected override void AddParts()
    {
        AddLine(textName!, [], []);
        AddImage(spriteChengHao);
    }
}
