namespace Dawnmere.Game;

/// <summary>What hangs over goods on the ground.</summary>
public sealed class HUDGoodsPackInfo : Nameplate
{
    private protected override void Stack()
    {
        AddLine(textName!, [], []);
        AddPicture(spriteChengHao);
    }
}
