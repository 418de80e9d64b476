using ProtoBuf;

namespace Dawnmere.Protocol;

/// <summary>Amounts by type, such as currencies. Missing types count as 0.</summary>
[ProtoContract]
public class LongCollection
{
    [ProtoMember(1)] public Dictionary<int, long>? MoneyDict = [];

    public long this[int index]
    {
        get => (MoneyDict ??= []).GetValueOrDefault(index);
        set => (MoneyDict ??= [])[index] = value;
    }

    public LongCollection Clone() => new() { MoneyDict = new(MoneyDict ?? []) };
}
