namespace Dawnmere.Game;

public partial class PlayZone
{
    public void ClearPaymentStorage()
    {
    }
}
