namespace ZaVidaRideva.GameEngine.Scene;

// Whom the leader fights.
public partial class GScene
{
    private const int HostileRing = 31, FriendlyRing = 30;

    private int mAttackingTargetID;

    /// <summary>The role that the leader's skills are aimed at, 0 for none. It stands in a ring of light.</summary>
    public int AttackingTargetID
    {
        get => mAttackingTargetID;
        set
        {
            if (value == mAttackingTargetID)
                return;
            SetLockDeco(ObjectsManager.FindSprite(mAttackingTargetID), false);
            mAttackingTargetID = value;
            SetLockDeco(ObjectsManager.FindSprite(value), true);
        }
    }

    public GSprite? AttackingSprite
    {
        get
        {
            if (mAttackingTargetID == 0)
                return null;
            var sprite = ObjectsManager.FindSprite(mAttackingTargetID);
            if (sprite is not { VLife: > 0 }) AttackingTargetID = 0;
            return sprite;
        }
        set
        {
            if (value == null || value != Leader) AttackingTargetID = value?.RoleID ?? 0;
        }
    }

    public void SetLockDeco(GSprite? sprite, bool locked) => sprite?.SetLockDecoVisible(locked ? IsFoe(sprite) ? HostileRing : FriendlyRing : 0, locked);

    /// <summary>The nearest one within a range that may be fought; players before monsters.</summary>
    public GSprite? SeekSpriteToLock(bool isNPC, int radius) => _SeekSpriteToLock(isNPC, radius, false);

    public GSprite? _SeekSpriteToLock(bool isNPC, int radius, bool IsIgnorCallMonster)
    {
        if (Leader is not { } leader)
            return null;
        var near = ObjectsManager.SpriteList.Values.Where(sprite => sprite != leader && sprite.CurrentObjectState && sprite is { IsDeath: false, VLife: > 0 } or { SpriteType: GSpriteTypes.NPC }
            && Global.GetTwoPointDistance(sprite.Coordinate, leader.Coordinate) is var far && (isNPC ? sprite.SpriteType == GSpriteTypes.NPC : far <= radius && IsFoe(sprite)));
        return near.OrderBy(static sprite => sprite.SpriteType == GSpriteTypes.Monster).ThenBy(sprite => Global.GetTwoPointDistance(sprite.Coordinate, leader.Coordinate)).FirstOrDefault();
    }

    /// <summary>Chooses the next one that may be fought, from near to far and round again.</summary>
    public void SelectNextFoe(int radius)
    {
        if (Leader is not { } leader)
            return;
        var foes = ObjectsManager.SpriteList.Values.Where(IsFoe).Select(sprite => (Sprite: sprite, Far: Global.GetTwoPointDistance(sprite.Coordinate, leader.Coordinate)))
            .Where(foe => foe.Far <= radius).OrderBy(static foe => foe.Far).Select(static foe => foe.Sprite).ToList();
        if (foes.Count > 0) Select(foes[(foes.IndexOf(SelectedSprite!) + 1) % foes.Count]);
    }

    public bool IsFoe(GSprite sprite) => Global.IsOpposition(Leader, sprite, false, Global.CurrentMapData?.PKMode ?? 0);
}
