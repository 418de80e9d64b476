using ProtoBuf;

namespace Dawnmere.Protocol;

/// <summary>Which edition of the game the server runs.</summary>
[ProtoContract]
public partial class GameConfigs
{
    [ProtoMember(1)] public int SongShenControl;
    [ProtoMember(2)] public List<int> XinFuControlDataList = [];
}
