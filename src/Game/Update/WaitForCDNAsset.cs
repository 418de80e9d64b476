namespace Dawnmere.Game;

/// <summary>Waits until one bundle has come from the content network.</summary>
[Pending]
public sealed class WaitForCDNAsset(string file) : IWait
{
    public string File => file;

    public Bundle? Bundle { get; private set; }

    public string error { get; private set; } = "";

    public bool IsDone => true;

    public void Release()
    {
    }
}
