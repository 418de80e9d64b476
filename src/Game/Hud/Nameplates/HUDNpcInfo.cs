namespace Dawnmere.Game;

/// <summary>What hangs over villagers and gates: a name, a title, and whether there is a quest.</summary>
public sealed class HUDNpcInfo : Nameplate
{
    private const float MarkSize = 36;

    public BatchesSprite? mark;

    public HUDTextManager.HUDHeadInfo Head => field ??= new HUDTextManager.HUDHeadInfo(this);

    /// <summary>A large sign above all; null for none.</summary>
    public void SetMark(string? sprite) => SetSign(mark, sprite, MarkSize);

    internal override void Forget()
    {
        base.Forget();
        SetMark(null);
    }

    private protected override void Stack()
    {
        AddLine(textName!, [], []);
        AddPicture(spriteChengHao);
        if (mark is { Host.ActiveSelf: true }) mark.Transform.LocalPosition = new(0, AddRoom(MarkSize / 2, MarkSize) + MarkSize / 2, 0);
    }
}
