namespace ZaVidaRideva.GameEngine.Scene;

// Who comes into sight waits for his body: one of each kind is begun in a frame, so that a crowd does not stop the picture.
public partial class GScene
{
    public readonly List<GSprite> MonsterItemList = [], RoleItemList = [], HeroItemList = [], WaitToLoadPetList = [];

    public void AddWaitingLoadMonster(GSprite sprite) => Await(sprite);

    public void AddWaitingLoadOtherRole(GSprite sprite) => Await(sprite);

    public void AddWaitingLoadHero(GSprite sprite) => Await(sprite);

    public void AddWaitingLoadPet(GSprite sprite) => Await(sprite);

    public bool RemoveWaitingLoadHero(int otherRoleID) => Forget(HeroItemList, otherRoleID);

    public bool RemoveWaitingLoadPet(int otherRoleID) => Forget(WaitToLoadPetList, otherRoleID);

    /// <summary>Neither monster nor villager waits for its body.</summary>
    internal bool HasAllBodies
    {
        get
        {
            if (MonsterItemList.Count > 0)
                return false;
            foreach (var sprite in ObjectsManager.SpriteList.Values)
                if (sprite is { SpriteType: GSpriteTypes.Monster or GSpriteTypes.NPC, MonsterLoader.LoadComplete: false }) return false;
            return true;
        }
    }

    /// <summary>Begins the bodies of all who live there at once, while nobody looks.</summary>
    internal void LoadAllBodies()
    {
        UpdateNPC();
        while (MonsterItemList.Count > 0) AddListMonster();
    }

    /// <summary>Puts somebody at the end of those of his kind.</summary>
    private void Await(GSprite sprite)
    {
        var queue = sprite.SpriteType switch
        {
            GSpriteTypes.Other => RoleItemList,
            GSpriteTypes.Hero => HeroItemList,
            GSpriteTypes.Pet => WaitToLoadPetList,
            _ => MonsterItemList,
        };
        Forget(queue, sprite.RoleID);
        queue.Add(sprite);
    }

    private static bool Forget(List<GSprite> queue, int roleID)
    {
        var before = queue.Count;
        for (var i = before - 1; i >= 0; i--)
            if (queue[i].RoleID == roleID) queue.RemoveAt(i);
        return queue.Count < before;
    }

    private void LoadWaitingBodies()
    {
        AddListMonster();
        AddListRole();
        AddListHero();
        AddListPet();
    }

    /// <summary>Begins the body of the monster that has waited longest; the others do it for their kinds.</summary>
    public void AddListMonster() => LoadNext(MonsterItemList);

    public void AddListRole() => LoadNext(RoleItemList);

    /// <summary>Players go before heroes.</summary>
    public void AddListHero()
    {
        if (RoleItemList.Count == 0) LoadNext(HeroItemList);
    }

    /// <summary>And before pets.</summary>
    public void AddListPet()
    {
        if (RoleItemList.Count == 0) LoadNext(WaitToLoadPetList);
    }

    /// <summary>Begins the body of the first who is still there. Monsters always get one; of all others, who finds no room has only a name and a shadow
    /// until some have gone.</summary>
    private void LoadNext(List<GSprite> queue)
    {
        while (queue is [var next, ..])
        {
            queue.RemoveAt(0);
            if (next.mDestroyed || ObjectsManager.FindSprite(next.RoleID) != next)
                continue;
            if (next.SpriteType == GSpriteTypes.Monster)
            {
                next.LoadMonsterBody();
                return;
            }
            if (next.BelongsToLeader || !IsHiddenBySettings(next.SpriteType) && !IsAlone(next) && HasRoomFor(next)) next.ShowObject();
            else next.HideObject();
            return;
        }
    }

    private void ForgetArriving()
    {
        MonsterItemList.Clear();
        RoleItemList.Clear();
        HeroItemList.Clear();
        WaitToLoadPetList.Clear();
    }
}
