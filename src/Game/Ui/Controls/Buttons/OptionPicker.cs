namespace Dawnmere.Game;

/// <summary>Lets the player choose one of a few options with two arrows. A click on the text selects the next option.</summary>
public sealed class OptionPicker : BaseComponent
{
    public UILabel Label = null!;
    public GButton Back = null!, Next = null!;

    /// <summary>The options, as texts in the source language.</summary>
    public string[] Options = [];

    /// <summary>Raised when the player selects another option.</summary>
    public Action<int>? Changed;

    /// <summary>Index of the selected option. Setting it does not raise <see cref="Changed"/>.</summary>
    public int Index
    {
        get;
        set
        {
            field = value;
            Show();
        }
    }

    protected override void InitializeComponent()
    {
        Back.OnClick = _ => SelectNext(-1);
        Next.OnClick = _ => SelectNext(1);
        UIEventListener.Get(Host).onClick = _ => Next.Press();
        Global.LanguageChanged += Show;
        Show();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Global.LanguageChanged -= Show;
    }

    private void SelectNext(int offset)
    {
        if (Options.Length == 0)
            return;
        Index = (Index + offset + Options.Length) % Options.Length;
        Changed?.Invoke(Index);
    }

    private void Show() => Label.text = Index >= 0 && Index < Options.Length ? Global.GetLang(Options[Index]) : "";
}
