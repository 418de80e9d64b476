namespace Dawnmere.Game;

/// <summary>A value for the current character. It begins anew with the next one, like <see cref="Global.Data"/>.</summary>
public sealed class PerRole<T> where T : new()
{
    private GData? _role;
    private T _value = default!;

    public ref T Value
    {
        get
        {
            if (_role != Global.Data)
            {
                _role = Global.Data;
                _value = new T();
            }
            return ref _value;
        }
    }
}
