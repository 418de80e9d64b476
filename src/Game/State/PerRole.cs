namespace Dawnmere.Game;

/// <summary>What somebody keeps of the role that is played. It begins anew with the next one, as <see cref="Global.Data"/> does.</summary>
public sealed class PerRole<T> where T : new()
{
    private GData? _role;
    private T _value = default!;

    public ref T Value
    {
        get
        {
            if (_role != Global.Data) (_role, _value) = (Global.Data, new T());
            return ref _value;
        }
    }
}
