namespace Dawnmere.Game;

/// <summary>On somebody whom the server has put elsewhere by a charge or a knock-back, and how a charge looks until his body is there.</summary>
public sealed class LeaderMove : Behaviour
{
    private GSprite? _sprite;

    /// <summary>When it begins, on the server's clock; 0 for at once.</summary>
    public long BeginTime { get; private set; }

    public int SkillId { get; private set; }

    /// <summary>He is thrown back; else he charges.</summary>
    public bool IsBeiTui { get; private set; }

    /// <param name="beginTime">Seconds until it begins.</param>
    public void Init(GSprite sprite, int x, int y, float seconds, int skillId, float beginTime, bool isBeiTui)
    {
        _sprite = sprite;
        SkillId = skillId;
        IsBeiTui = isBeiTui;
        BeginTime = beginTime > 0 ? Global.GetCorrectLocalTime() + (long)(beginTime * 1000) : 0;
        sprite.Carry(new Point(x, y), seconds, beginTime);
        Enabled = sprite.IsCarried;
        // Whoever is thrown back in the middle of his charge leaves no more of them.
        if (Enabled && !isBeiTui) Afterimages.Begin(sprite);
        else Afterimages.End(sprite);
    }

    /// <summary>The dust of the charge stays where it ended.</summary>
    public void ZSTuJin()
    {
        if (_sprite != null) ChargeEffect.Detach(_sprite, SkillId);
    }

    protected override void OnUpdate()
    {
        if (_sprite is not { IsCarried: false })
            return;
        if (!IsBeiTui) ZSTuJin();
        Enabled = false;
    }

    protected override void OnDisabled()
    {
        if (_sprite != null) Afterimages.End(_sprite);
    }
}
