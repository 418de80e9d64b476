/*
 * Two messages that keep a client's view of its surroundings up to date, one with the IDs that are
 * present and one with those that are gone. IDs are sorted by kind into lists that are created on
 * the first Add and emptied by Clear, so an instance can be filled again. Fields then hands the
 * lists over for serialization.
 */
namespace Server.Data;

/// <summary>IDs of everything around the player.</summary>
public class SC_SyncCreature : ProtoMessage
{
    /// <summary>
    /// Null until the first ID of that kind is added, so readers must expect null as well as an
    /// empty list.
    /// </summary>
    public List<int>? otherIds;
    public List<int>? monsterIds;
    public List<int>? goodsPackIds;
    public List<int>? npcIds;
    public List<int>? decoIds;
    public List<int>? junQiIds;
    public List<int>? fakeRoleIds;

    /// <summary>
    /// Appends without looking for duplicates: adding the same ID twice lists it twice.
    /// </summary>
    public void AddOther(int roleID) => (otherIds ??= []).Add(roleID);
    public void AddMonster(int creatureID) => (monsterIds ??= []).Add(creatureID);
    public void AddGoodsPack(int packID) => (goodsPackIds ??= []).Add(packID);
    public void AddNpc(int npcID) => (npcIds ??= []).Add(npcID);
    public void AddDeco(int decoID) => (decoIds ??= []).Add(decoID);
    public void AddJunQi(int creatureID) => (junQiIds ??= []).Add(creatureID);
    public void AddFakeRole(int creatureID) => (fakeRoleIds ??= []).Add(creatureID);

    /// <summary>
    /// Empties the lists in place and keeps them allocated. Whoever still holds a reference to one
    /// sees it become empty.
    /// </summary>
    public void Clear()
    {
        otherIds?.Clear();
        monsterIds?.Clear();
        goodsPackIds?.Clear();
        npcIds?.Clear();
        decoIds?.Clear();
        junQiIds?.Clear();
        fakeRoleIds?.Clear();
    }

    public override void Fields(ref MessageFields fields)
    {
        fields.Ints(1, ref otherIds);
        fields.Ints(2, ref monsterIds);
        fields.Ints(3, ref goodsPackIds);
        fields.Ints(4, ref npcIds);
        fields.Ints(5, ref decoIds);
        fields.Ints(6, ref junQiIds);
        fields.Ints(7, ref fakeRoleIds);
    }
}

/// <summary>IDs of everything that has left the player's view.</summary>
public class SC_RemoveCreature : ProtoMessage
{
    /// <summary>Roles and monsters.</summary>
    public List<int>? otherIds;

    public List<int>? goodsPackIds;
    public List<int>? decoIds;
    public List<int>? heroIds;

    /// <summary>
    /// A missing list counts as 0: two otherIds, one decoId and no other lists give 3.
    /// </summary>
    public int Count =>
        (otherIds?.Count ?? 0) + (goodsPackIds?.Count ?? 0) + (decoIds?.Count ?? 0) + (heroIds?.Count ?? 0);

    public void AddOther(int roleID) => (otherIds ??= []).Add(roleID);
    public void AddGoodsPack(int packID) => (goodsPackIds ??= []).Add(packID);
    public void AddDeco(int decoID) => (decoIds ??= []).Add(decoID);
    public void AddHero(int heroID) => (heroIds ??= []).Add(heroID);

    public void Clear()
    {
        otherIds?.Clear();
        goodsPackIds?.Clear();
        decoIds?.Clear();
        heroIds?.Clear();
    }

    /// <summary>
    /// The numbers differ from those in SC_SyncCreature: goodsPackIds is 2 here and 3 there,
    /// decoIds 3 here and 5 there.
    /// </summary>
    public override void Fields(ref MessageFields fields)
    {
        fields.Ints(1, ref otherIds);
        fields.Ints(2, ref goodsPackIds);
        fields.Ints(3, ref decoIds);
        fields.Ints(4, ref heroIds);
    }
}
