namespace ZaVidaRideva.GameEngine.Scene;

// Queues of sprites that wait for their bodies. In each frame at most one body of each kind begins to load, so that a crowd does not stop
// the game.
public partial class GScene
{
    public readonly List<GSprite> MonsterItemList = [], RoleItemList = [], HeroItemList = [], WaitToLoadPetList = [];

    public void AddWaitingLoadMonster(GSprite sprite) => EnqueueBody(sprite);

    public void AddWaitingLoadOtherRole(GSprite sprite) => EnqueueBody(sprite);

    public void AddWaitingLoadHero(GSprite sprite) => EnqueueBody(sprite);

    public void AddWaitingLoadPet(GSprite sprite) => EnqueueBody(sprite);

    public bool RemoveWaitingLoadHero(int otherRoleID) => Forget(HeroItemList, otherRoleID);

    public bool RemoveWaitingLoadPet(int otherRoleID) => Forget(WaitToLoadPetList, otherRoleID);

    /// <summary>Whether no monster or NPC waits for its body.</summary>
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

    /// <summary>Begins to load the bodies of all monsters and NPCs at once, while the loading screen hides the map.</summary>
    internal void LoadAllBodies()
    {
        UpdateNPC();
        while (MonsterItemList.Count > 0) AddListMonster();
    }

    /// <summary>Adds a sprite to the end of the queue for its kind.</summary>
    private void EnqueueBody(GSprite sprite)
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

    /// <summary>Loads the body of the monster that has waited longest.</summary>
    public void AddListMonster() => LoadNextBody(MonsterItemList);

    public void AddListRole() => LoadNextBody(RoleItemList);

    /// <summary>Loads the body of the next companion, if no player is waiting.</summary>
    public void AddListHero()
    {
        if (RoleItemList.Count == 0) LoadNextBody(HeroItemList);
    }

    /// <summary>Loads the body of the next pet, if no player is waiting.</summary>
    public void AddListPet()
    {
        if (RoleItemList.Count == 0) LoadNextBody(WaitToLoadPetList);
    }

    /// <summary>Loads the next body of a queue. Monsters always get one. Other sprites show only a name while too many are
    /// visible.</summary>
    private void LoadNextBody(List<GSprite> queue)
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
            if (next.BelongsToLeader || !IsHiddenBySettings(next.SpriteType) && !IsOwnerHidden(next) && TryMakeRoomFor(next))
                next.ShowObject();
            else next.HideObject();
            return;
        }
    }

    private void ClearBodyQueues()
    {
        MonsterItemList.Clear();
        RoleItemList.Clear();
        HeroItemList.Clear();
        WaitToLoadPetList.Clear();
    }
}
