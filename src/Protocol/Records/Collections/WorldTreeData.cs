using ProtoBuf;

namespace Server.Data;

/// <summary>Growth of the world tree.</summary>
[ProtoContract]
public class WorldTreeData
{
    [ProtoMember(1)] public int UpdateDayID;
    [ProtoMember(2)] public int Exp;
    [ProtoMember(3)] public int MaxExp;
    [ProtoMember(4)] public Dictionary<int, long>? WorldTreeDataDict;
    [ProtoMember(5)] public int LastUIExp;
    [ProtoMember(6)] public int Active;
}
