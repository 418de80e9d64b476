using ProtoBuf;

namespace GameServer.Data;

/// <summary>An activity that the player can still do today.</summary>
[ProtoContract]
public class TodayCandoData
{
    [ProtoMember(1)] public int ID;
    [ProtoMember(2)] public int LeftCount;
}
