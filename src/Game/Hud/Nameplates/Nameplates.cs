using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Decides alone who has something written over his head, how high it hangs, and when it is written anew. What each kind of
/// being shows is told by its manager.</summary>
public sealed partial class Nameplates : Behaviour
{
    /// <summary>Whose words come first where there is no room for all; <see cref="NoPlate"/> for those who have none.</summary>
    internal const int NoPlate = 0;
    internal const int LowPriority = 1;
    internal const int NormalPriority = 2;
    internal const int WoundedPriority = 3;
    internal const int OwnPriority = 4;
    internal const int SelectedPriority = 5;

    /// <summary>In metres: from the place of a name to what is written there.</summary>
    private const float NameGap = 0.15f;

    /// <summary>In pixels: whoever takes the plate of another has to stand so much nearer to the middle, so that they do not change at every step.</summary>
    private const float TakeoverMargin = 100;

    /// <summary>In centimetres: whoever is so near stands in his own lamp.</summary>
    private const int GraveRadius = 100;

    /// <summary>How high above the ground somebody's plate hangs: his own height, which his row, his mount or a script has given him.</summary>
    public static float GetHeight(GSprite sprite) => NameGap + sprite.SpriteType switch
    {
        GSpriteTypes.Monster => sprite.MonsterNameHeight,
        GSpriteTypes.NPC => sprite.NpcNameHeight,
        _ => sprite.RoleInfoDisplayPostion,
    };

    /// <summary>How much it matters that somebody's words are read. Common monsters have none until it matters, or the player wants the names of all that
    /// live. What a quest asks to
    /// be gathered has one: among flowers nobody would find a herb.</summary>
    public static int GetPriority(GSprite sprite)
    {
        var scene = Global.Data.GameScene;
        var isMonster = sprite.SpriteType == GSpriteTypes.Monster;
        return PopText.IsSpeaking(sprite) || IsDead(sprite) || !isMonster && IsNameHidden(sprite) ? NoPlate
            : scene != null && (sprite == scene.Hovered || scene.Targets.HasRing(sprite)) ? SelectedPriority
            : sprite.SpriteType == GSpriteTypes.Leader || sprite.BelongsToLeader ? OwnPriority
            : sprite.IsWounded ? WoundedPriority
            : isMonster ? MonsterInfoManager.HasImportantName(sprite) || MonsterInfoManager.IsGatherable(sprite.MonsterType)
            && Global.IsQuestTarget(sprite.ExtensionID)
                ? NormalPriority : Preferences.ShowNames ? LowPriority : NoPlate
            : sprite.SpriteType is GSpriteTypes.Hero or GSpriteTypes.Pet ? LowPriority : NormalPriority;
    }

    private static bool IsNameHidden(GSprite role) => RoleInfoManager.Instance.IsHideAll(role) || IsHiddenByPlayer(role) || IsGraveOfNearbyPlayer(role);

    /// <summary>The player wants to see nobody else. In a crowd names tell who stands there, too.</summary>
    private static bool IsHiddenByPlayer(GSprite role) => role.IsHidden && GScene.IsHiddenBySettings(role.SpriteType);

    /// <summary>His name would float where his head was, and that of a herb over bare ground. A lamp beside a hero says who has fallen there, and what is
    /// left of a great foe has its own name.</summary>
    private static bool IsDead(GSprite sprite) =>
        sprite is { SpriteType: GSpriteTypes.Leader or GSpriteTypes.Other or GSpriteTypes.Monster, Action: GActions.Death };

    /// <summary>The lamp of somebody who has risen and stands in it: he bears that name himself, and it would lie on his face.</summary>
    private static bool IsGraveOfNearbyPlayer(GSprite lamp)
    {
        if (lamp is not { SpriteType: GSpriteTypes.FakeRole, FakeRoleType: FakeRoleTypes.MuBei })
            return false;
        foreach (var role in ObjectsManager.SpriteList.Values)
            if (role.SpriteType is GSpriteTypes.Leader or GSpriteTypes.Other && !IsDead(role) && role.VSName == lamp.VSName
                && Global.InCircle(role.Coordinate, lamp.Coordinate, GraveRadius))
                return true;
        return false;
    }

    /// <summary>Once a frame: everybody on the map has what he shall have, and no more.</summary>
    public void UpdateAll()
    {
        foreach (var sprite in ObjectsManager.SpriteList.Values)
        {
            var weight = sprite.CurrTrans == null ? NoPlate : GetPriority(sprite);
            if (weight == NoPlate)
            {
                Release(sprite);
                continue;
            }
            if (Find(sprite) == null) UpdateContent(sprite);
            if (Find(sprite) is not { lookAtCamera: { } place })
                continue;
            (place.Weight, place.baseHeight) = (weight, GetHeight(sprite));
            if (sprite.SpriteType == GSpriteTypes.Monster) MonsterInfoManager.Instance.UpdateLife(sprite);
            else if (sprite.SpriteType != GSpriteTypes.NPC) RoleInfoManager.Instance.UpdateRoleHpAndFangHu(sprite);
        }
        // In a gate's ring its name would lie on the leader's face. His hand says where it leads.
        var gate = Global.Data.GameScene?.GateAtLeader;
        foreach (var plate in _shown)
            if (plate.Owner is GTeleport) plate.lookAtCamera!.IsHidden = plate.Owner == gate;
        RoleInfoManager.Instance.Refresh();
    }

    /// <summary>Writes anew what stands over somebody or something: a name, an owner, a title or the language is another one.</summary>
    public static void UpdateContent(object owner)
    {
        switch (owner)
        {
            case GSprite { SpriteType: GSpriteTypes.NPC } villager:
                HUDTextManager.Instance.ShowNPCInfo(villager);
                break;
            case GSprite { SpriteType: GSpriteTypes.Monster } monster:
                MonsterInfoManager.Instance.UpdatePlate(monster);
                break;
            case GSprite role:
                RoleInfoManager.Instance.ShowRoleInfo(role);
                break;
            case GTeleport gate:
                HUDTextManager.Instance.ShowTeleportInfo(gate);
                break;
            case Signpost post:
                HUDTextManager.Instance.ShowSignpost(post);
                break;
            case Transform thing when thing.Host.GetComponent<OwnerTypeManager>()?.OwnerObject is GGoodsPack pack:
                pack.ShowName();
                break;
        }
    }

    /// <summary>The plate of somebody on the map, if he may have one and there is room.</summary>
    internal T? GetOrCreate<T>(GSprite sprite) where T : Nameplate =>
        sprite.CurrTrans is { } place && GetPriority(sprite) is > NoPlate and var weight
            && (Find(sprite) != null || TryFreePlate<T>(sprite, place, weight))
            ? Get<T>(sprite, place, GetHeight(sprite)) : null;

    /// <summary>Monsters and roles have so many plates each. When all are taken, whoever is out of sight, matters less or stands farther from the middle
    /// gives his to somebody who is seen.</summary>
    private bool TryFreePlate<T>(GSprite sprite, Transform place, int weight) where T : Nameplate
    {
        var room = typeof(T) == typeof(HUDMonsterInfo) ? MonsterInfoManager.Instance.HUDMonsterCount : typeof(T) == typeof(HUDRoleInfo)
            ? RoleInfoManager.MaxRoleInfoCount : int.MaxValue;
        var least = (Nameplate?)null;
        foreach (var plate in _shown)
        {
            if (plate is not T)
                continue;
            room--;
            if (least == null || RankOf(plate).CompareTo(RankOf(least)) < 0) least = plate;
        }
        if (room > 0)
            return true;
        if (least == null || !HUDLookAtCamera.TryProject(Global.MainCamera, place.Position + Vector3.UnitY * GetHeight(sprite), out var at)
            || RankOf(least).CompareTo((weight, -HUDLookAtCamera.GetDistanceToCenter(at) - TakeoverMargin)) >= 0)
            return false;
        Release(least.Owner!);
        return true;

        static (int Weight, float Nearness) RankOf(Nameplate plate) =>
            plate.lookAtCamera!.IsOnScreen ? (plate.lookAtCamera.Weight, -plate.lookAtCamera.Distance) : (NoPlate, 0);
    }

    private void UpdateAllContents()
    {
        Global.Data.GameScene?.RenameMonsters();
        for (var i = _shown.Count - 1; i >= 0; i--) UpdateContent(_shown[i].Owner!);
    }
}
