using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Decides which characters have a nameplate, at which height, and when its content is updated. The managers of each character
/// type provide the content.</summary>
public sealed partial class Nameplates : Behaviour
{
    /// <summary>Priorities of nameplates. Those with a higher one are kept when there is not enough room.</summary>
    internal const int NoPlate = 0;
    internal const int LowPriority = 1;
    internal const int NormalPriority = 2;
    internal const int WoundedPriority = 3;
    internal const int OwnPriority = 4;
    internal const int SelectedPriority = 5;

    /// <summary>In metres: gap between the top of the head and the text.</summary>
    private const float NameGap = 0.15f;

    /// <summary>In pixels: a character must be this much closer to the centre of the screen to take over the nameplate of another one.
    /// Otherwise they would switch at every step.</summary>
    private const float TakeoverMargin = 100;

    /// <summary>In cm: a player this close to a grave stands on it.</summary>
    private const int GraveRadius = 100;

    /// <summary>Returns the height of a character's nameplate above the ground, in metres. The head height depends on the configuration,
    /// the mount or a script.</summary>
    public static float GetHeight(GSprite sprite) => NameGap + sprite.SpriteType switch
    {
        GSpriteTypes.Monster => sprite.MonsterNameHeight,
        GSpriteTypes.NPC => sprite.NpcNameHeight,
        _ => sprite.RoleInfoDisplayPostion,
    };

    /// <summary>Returns the priority of a character's nameplate. Common monsters have one only if they matter, or if the player has
    /// switched all names on. Objects to gather for a quest always have one, because they are hard to find between other plants.</summary>
    public static int GetPriority(GSprite sprite)
    {
        var scene = Global.Data.GameScene;
        var isMonster = sprite.SpriteType == GSpriteTypes.Monster;
        if (PopText.IsSpeaking(sprite) || IsDead(sprite) || !isMonster && IsNameHidden(sprite))
            return NoPlate;
        if (scene != null && (sprite == scene.HoveredBody || scene.Targets.HasRing(sprite)))
            return SelectedPriority;
        if (sprite.SpriteType == GSpriteTypes.Leader || sprite.BelongsToLeader)
            return OwnPriority;
        if (sprite.IsWounded)
            return WoundedPriority;
        if (isMonster)
            return GetMonsterPriority(sprite);
        return sprite.SpriteType is GSpriteTypes.Hero or GSpriteTypes.Pet ? LowPriority : NormalPriority;
    }

    private static int GetMonsterPriority(GSprite monster)
    {
        var isQuestObject = MonsterInfoManager.IsGatherable(monster.MonsterType) && Global.IsQuestTarget(monster.ExtensionID);
        if (isQuestObject || MonsterInfoManager.HasImportantName(monster))
            return NormalPriority;
        return Preferences.ShowNames ? LowPriority : NoPlate;
    }

    private static bool IsNameHidden(GSprite role) =>
        RoleInfoManager.Instance.IsHideAll(role) || IsHiddenByPlayer(role) || IsGraveOfNearbyPlayer(role);

    /// <summary>Whether the player's settings hide the character. Characters that are only hidden because of a crowd keep their
    /// names.</summary>
    private static bool IsHiddenByPlayer(GSprite role) => role.IsHidden && GScene.IsHiddenBySettings(role.SpriteType);

    /// <summary>Whether the character is dead. A name would float where its head was. Graves and boss remains have nameplates of their
    /// own.</summary>
    private static bool IsDead(GSprite sprite) =>
        sprite is { SpriteType: GSpriteTypes.Leader or GSpriteTypes.Other or GSpriteTypes.Monster, Action: GActions.Death };

    /// <summary>Whether this is the grave of a player who has revived and stands next to it. Its name would cover his face.</summary>
    private static bool IsGraveOfNearbyPlayer(GSprite grave)
    {
        if (grave is not { SpriteType: GSpriteTypes.FakeRole, FakeRoleType: FakeRoleTypes.MuBei })
            return false;
        foreach (var role in ObjectsManager.SpriteList.Values)
            if (role.SpriteType is GSpriteTypes.Leader or GSpriteTypes.Other && !IsDead(role) && role.VSName == grave.VSName
                && Global.InCircle(role.Coordinate, grave.Coordinate, GraveRadius))
                return true;
        return false;
    }

    /// <summary>Called once per frame. Adds, removes and updates the nameplates of all characters.</summary>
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
            if (Find(sprite) is not { lookAtCamera: { } placement })
                continue;
            (placement.Weight, placement.baseHeight) = (weight, GetHeight(sprite));
            if (sprite.SpriteType == GSpriteTypes.Monster) MonsterInfoManager.Instance.UpdateLife(sprite);
            else if (sprite.SpriteType != GSpriteTypes.NPC) RoleInfoManager.Instance.UpdateRoleHpAndFangHu(sprite);
        }
        // While the player stands in a portal, its name would cover his face. The interaction prompt shows the destination instead.
        var portal = Global.Data.GameScene?.GateAtLeader;
        foreach (var plate in _shown)
            if (plate.Owner is GTeleport) plate.lookAtCamera!.IsHidden = plate.Owner == portal;
        RoleInfoManager.Instance.Refresh();
    }

    /// <summary>Updates the content of a nameplate after a change of name, owner, title or language.</summary>
    public static void UpdateContent(object owner)
    {
        switch (owner)
        {
            case GSprite { SpriteType: GSpriteTypes.NPC } npc:
                HUDTextManager.Instance.ShowNPCInfo(npc);
                break;
            case GSprite { SpriteType: GSpriteTypes.Monster } monster:
                MonsterInfoManager.Instance.UpdatePlate(monster);
                break;
            case GSprite role:
                RoleInfoManager.Instance.ShowRoleInfo(role);
                break;
            case GTeleport portal:
                HUDTextManager.Instance.ShowTeleportInfo(portal);
                break;
            case Signpost signpost:
                HUDTextManager.Instance.ShowSignpost(signpost);
                break;
            case Transform element when element.Host.GetComponent<OwnerTypeManager>()?.OwnerObject is GGoodsPack pack:
                pack.ShowName();
                break;
        }
    }

    /// <summary>Returns the nameplate of a character, or null if it should not have one or the limit is reached.</summary>
    internal T? GetOrCreate<T>(GSprite sprite) where T : Nameplate
    {
        if (sprite.CurrTrans is not { } transform || GetPriority(sprite) is not (> NoPlate and var priority))
            return null;
        if (Find(sprite) == null && !TryFreePlate<T>(sprite, transform, priority))
            return null;
        return Get<T>(sprite, transform, GetHeight(sprite));
    }

    /// <summary>Returns whether there is a free nameplate of this type. If all are taken, the least important one is released, but only if
    /// the new character is on the screen and matters more.</summary>
    private bool TryFreePlate<T>(GSprite sprite, Transform transform, int priority) where T : Nameplate
    {
        var room = int.MaxValue;
        if (typeof(T) == typeof(HUDMonsterInfo)) room = MonsterInfoManager.Instance.HUDMonsterCount;
        else if (typeof(T) == typeof(HUDRoleInfo)) room = RoleInfoManager.MaxRoleInfoCount;
        var lowest = (Nameplate?)null;
        foreach (var plate in _shown)
        {
            if (plate is not T)
                continue;
            room--;
            if (lowest == null || RankOf(plate).CompareTo(RankOf(lowest)) < 0) lowest = plate;
        }
        if (room > 0)
            return true;
        var namePosition = transform.Position + Vector3.UnitY * GetHeight(sprite);
        if (lowest == null || !HUDLookAtCamera.TryProject(Global.MainCamera, namePosition, out var point))
            return false;
        if (RankOf(lowest).CompareTo((priority, -HUDLookAtCamera.GetDistanceToCenter(point) - TakeoverMargin)) >= 0)
            return false;
        Release(lowest.Owner!);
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
