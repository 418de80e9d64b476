using ProtoBuf;

namespace GameServer.Data;

/// <summary>Something left to do today.</summary>
[ProtoContract]
public class TodayCandoData
{
    [ProtoMember(1)] public int ID;
    [ProtoMember(2)] public int LeftCount;
}
