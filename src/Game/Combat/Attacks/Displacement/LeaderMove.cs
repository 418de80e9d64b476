namespace Dawnmere.Game;

/// <summary>Shows how a charge or a knockback moves a sprite, until the sprite arrives.</summary>
public sealed class LeaderMove : Behaviour
{
    private GSprite? _sprite;

    /// <summary>Server time in ms at which a delayed movement starts; 0 without a delay.</summary>
    public long BeginTime { get; private set; }

    public int SkillId { get; private set; }

    /// <summary>True for a knockback, false for a charge.</summary>
    public bool IsBeiTui { get; private set; }

    /// <param name="beginTime">Delay in seconds.</param>
    public void Init(GSprite sprite, int x, int y, float seconds, int skillId, float beginTime, bool isBeiTui)
    {
        _sprite = sprite;
        SkillId = skillId;
        IsBeiTui = isBeiTui;
        BeginTime = beginTime > 0 ? Global.GetCorrectLocalTime() + (long)(beginTime * 1000) : 0;
        sprite.Displace(new Point(x, y), seconds, beginTime);
        Enabled = sprite.IsDisplaced;
        // A knockback ends the afterimages of a charge.
        if (Enabled && !isBeiTui) Afterimages.Begin(sprite);
        else Afterimages.End(sprite);
    }

    /// <summary>Leaves the dust of the charge where it ended.</summary>
    public void ZSTuJin()
    {
        if (_sprite != null) ChargeEffect.Detach(_sprite, SkillId);
    }

    protected override void OnUpdate()
    {
        if (_sprite is not { IsDisplaced: false })
            return;
        if (!IsBeiTui) ZSTuJin();
        Enabled = false;
    }

    protected override void OnDisabled()
    {
        if (_sprite != null) Afterimages.End(_sprite);
    }
}
