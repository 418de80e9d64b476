namespace Dawnmere.Game;

/// <summary>Lets the player choose one of a few: the arrows lead round, a click on the text leads on.</summary>
public sealed class OptionPicker : BaseComponent
{
    public UILabel Label = null!;
    public GButton Back = null!, Next = null!;

    /// <summary>Texts in the source language.</summary>
    public string[] Options = [];

    /// <summary>The player has chosen another one.</summary>
    public Action<int>? Changed;

    /// <summary>Writing it tells nobody.</summary>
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

    private void SelectNext(int way)
    {
        if (Options.Length == 0)
            return;
        Index = (Index + way + Options.Length) % Options.Length;
        Changed?.Invoke(Index);
    }

    private void Show() => Label.text = Index >= 0 && Index < Options.Length ? Global.GetLang(Options[Index]) : "";
}
