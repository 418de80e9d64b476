namespace Dawnmere.Game;

/// <summary>List of players to send private messages to. Its owner fills the list.</summary>
public class ChatBoxFriendPart : BaseComponent
{
    public UISprite Bak = null!;
    public ListBox? listBox;

    /// <summary>Called when the player clicks beside the names.</summary>
    public DPSelectedItemEventHandler? DPSelectedItem;

    [NotSerialized] public string m_strSelectedFriendName = "";

    private ObservableCollection? _ItemCollection;

    public ObservableCollection? ItemCollection { get => _ItemCollection; set => _ItemCollection = value; }

    public void listBox_SelectionChanged(object? sender, MouseEvent? e)
    {
    }

    public void ItemSelected()
    {
    }

    protected override void InitializeComponent()
    {
        if (Global.Data.FriendDataList != null && listBox.Exists())
        {
            listBox.SelectionChanged += listBox_SelectionChanged;
            ItemCollection = listBox.ItemsSource;
            ItemCollection.Clear();
            ItemCollection.DelayUpdate();
        }
        UIEventListener.Get(Bak.Host).onClick += _ => DPSelectedItem?.Invoke(this, new DPSelectedItemEventArgs { ID = 0 });
    }
}
