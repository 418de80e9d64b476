using System.Globalization;
using System.Text;

namespace Dawnmere.Game;

public partial class PlayZone
{
    public void ClearPaymentStorage()
    {
    }
}
