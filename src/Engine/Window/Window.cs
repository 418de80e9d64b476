using System.Diagnostics;
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Dawnmere.Engine;

/// <summary>The game's window: reads input, runs the frames and shows them.</summary>
public sealed unsafe partial class Window : IDisposable
{
    /// <summary>Frames per second while the window is minimised.</summary>
    private const int MinimisedRate = 20;

    /// <summary>Seconds between two drawn frames while the game loads, see <see cref="GameTime.UnthrottledUntil"/>.</summary>
    private const double UnthrottledDrawInterval = 0.06;

    /// <summary>Minimum size that the player can make the window. Code may open a smaller one, for example for portraits.</summary>
    private const int MinWidth = 320, MinHeight = 180;

    private readonly SDL_Window* _window;
    private readonly SDL_GLContextState* _context;
    private long _lastFrame = Stopwatch.GetTimestamp();
    private long _lastDrawn;
    private float _density = 1;
    private bool _isMinimised, _isReadingEvents;

    /// <summary>Buttons released while the window was minimised. SDL has missed the release, ignores the next press, and reports only the
    /// release after it.</summary>
    private SDL_MouseButtonFlags _missedReleases;

    /// <summary>Opens the window. The size is in units of the desktop.</summary>
    /// <exception cref="NoWindowException">The window cannot be opened.</exception>
    public Window(string title, int width, int height, bool resizable = true, Texture2D? icon = null)
    {
        if (Current != null)
            throw new InvalidOperationException("only one window can be open at a time");
        MallocTuning.KeepFreedMemory();
        // Draw in physical pixels, or the desktop would stretch the image on high-resolution screens.
        var flags = SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY | SDL_WindowFlags.SDL_WINDOW_HIDDEN |
            (resizable ? SDL_WindowFlags.SDL_WINDOW_RESIZABLE : 0);
        SetHints(title);
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO))
            throw new NoWindowException($"{title} needs a desktop to open its window ({SDL_GetError()}).");
        RequestOpenGL33();
        _window = SDL_CreateWindow(title, width, height, flags);
        _context = _window == null ? null : SDL_GL_CreateContext(_window);
        if (_context == null)
        {
            var reason = SDL_GetError();
            if (_window != null)
                SDL_DestroyWindow(_window);
            SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
            throw new NoWindowException($"the window needs OpenGL 3.3, a newer graphics driver may help: {reason}");
        }
        SDL_SetWindowMinimumSize(_window, Math.Min(width, MinWidth), Math.Min(height, MinHeight));
        SDL_GL_SetSwapInterval(1);
        if (icon != null)
            SetIcon(icon);
        Gpu.Open(name => SDL_GL_GetProcAddress(name));
        if (!Gpu.HasGraphicsCard)
            MallocTuning.WarmUp();
        UpdateSize();
        SDL_AddEventWatch(&OnWindowExposed, 0);
        Clipboard.System = (static () => SDL_GetClipboardText() ?? "", static text => SDL_SetClipboardText(text));
        TextInput.System = SetTextInput;
        Device.Quitting += Close;
        Current = this;
        IsOpen = true;
        WatchDesktop();
    }

    public static Window? Current { get; private set; }

    /// <summary>Whether the window is minimised. It then runs fewer frames and draws none.</summary>
    public bool IsMinimised => _isMinimised;

    /// <summary>False after the player or the game has closed the window.</summary>
    public bool IsOpen { get; private set; }

    public string Title { get; set { field = value; SDL_SetWindowTitle(_window, value); } } = "";

    /// <summary>Full-screen mode without a border. False returns to the previous size.</summary>
    public bool FillsScreen
    {
        get => (SDL_GetWindowFlags(_window) & SDL_WindowFlags.SDL_WINDOW_FULLSCREEN) != 0;
        set => SDL_SetWindowFullscreen(_window, value);
    }

    /// <summary>Raised after the player's input was read. Automatic players add their own input here.</summary>
    public event Action? InputRead;

    /// <summary>Runs frames until the window is closed.</summary>
    public void Run()
    {
        while (Step())
        {
        }
    }

    /// <summary>Runs one frame with the real elapsed time. Returns false when the window is closed.</summary>
    public bool Step()
    {
        var isRushed = GameTime.RealTime < GameTime.UnthrottledUntil;
        if (!isRushed)
            WaitForNextFrame();
        var now = Stopwatch.GetTimestamp();
        var seconds = Stopwatch.GetElapsedTime(_lastFrame, now).TotalSeconds;
        _lastFrame = now;
        if (_isMinimised || isRushed && Stopwatch.GetElapsedTime(_lastDrawn, now).TotalSeconds < UnthrottledDrawInterval)
            return Step(seconds, seen: false);
        _lastDrawn = now;
        return Step(seconds);
    }

    /// <summary>Runs one frame that counts as `seconds` long, however long it takes. If `seen` is false, it is not drawn. On computers
    /// without a graphics card, drawing is nearly all of the work.</summary>
    public bool Step(double seconds, bool seen = true)
    {
        Input.BeginFrame();
        Gpu.IsDrawing = seen;
        _isReadingEvents = true;
        ReadEvents();
        _isReadingEvents = false;
        TrackMinimised();
        TrackPlacement();
        InputRead?.Invoke();
        if (!IsOpen)
            return false;
        GameLoop.Step(seconds);
        SettingsStore.SaveWhenDue();
        if (seen)
            Show();
        return IsOpen;
    }

    public void Close() => IsOpen = false;

    public void SetSize(int width, int height)
    {
        SDL_SetWindowSize(_window, width, height);
        SDL_SyncWindow(_window);
        UpdateSize();
    }

    /// <summary>Returns the finished frame in the window's resolution.</summary>
    public Texture2D Capture() => Rendering.WindowImage.Read();

    public void Dispose()
    {
        if (Current != this)
            return;
        IsOpen = false;
        SDL_RemoveEventWatch(&OnWindowExposed, 0);
        World.CallAll(static behaviour => behaviour.OnQuit());
        SavePlacement();
        SettingsStore.Save();
        Device.Quitting -= Close;
        Clipboard.System = null;
        TextInput.System = null;
        foreach (var pointer in _cursors.Values) SDL_DestroyCursor((SDL_Cursor*)pointer);
        Gpu.Close();
        SDL_GL_DestroyContext(_context);
        SDL_DestroyWindow(_window);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
        // Last, because the desktop session may end until here, and the handler needs the window.
        Current = null;
    }

    /// <summary>Shows the finished frame. The first call also makes the window visible.</summary>
    private void Show()
    {
        if ((SDL_GetWindowFlags(_window) & SDL_WindowFlags.SDL_WINDOW_HIDDEN) != 0)
            SDL_ShowWindow(_window);
        Framebuffers.ShowInWindow(Rendering.WindowImage);
        EndIfWaylandClosed();
        SDL_GL_SwapWindow(_window);
    }

    /// <summary>Waits until the next frame is due by <see cref="GameTime.TargetFrameRate"/>, or by a low rate while the window is
    /// minimised.</summary>
    private void WaitForNextFrame()
    {
        var rate = _isMinimised ? MinimisedRate : GameTime.TargetFrameRate;
        if (rate <= 0)
            return;
        var left = 1.0 / rate - Stopwatch.GetElapsedTime(_lastFrame).TotalSeconds;
        if (left > 0)
            SDL_DelayPrecise((ulong)(left * 1e9));
    }

    /// <summary>While the player drags the title bar or an edge, Windows and macOS block the event loop and only send this event now and
    /// then. The handler runs a frame, so that the game continues.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static SDLBool OnWindowExposed(nint _, SDL_Event* happened)
    {
        if (happened->Type == SDL_EventType.SDL_EVENT_WINDOW_EXPOSED && happened->window.data1 != 0
            && Current is { IsOpen: true, _isReadingEvents: true } window)
            window.StepWhileDragged();
        return true;
    }

    private void StepWhileDragged()
    {
        _isReadingEvents = false;
        // Draw the frame, because the player sees it. Release all keys, because their release events would be missed.
        Gpu.IsDrawing = true;
        Input.ReleaseAll();
        UpdateSize();
        var now = Stopwatch.GetTimestamp();
        GameLoop.Step(Stopwatch.GetElapsedTime(_lastFrame, now).TotalSeconds);
        _lastFrame = now;
        Show();
        // The input of this frame is done.
        Input.BeginFrame();
        _isReadingEvents = true;
    }

    private void ReadEvents()
    {
        SDL_Event happened;
        for (EndIfWaylandClosed(); SDL_PollEvent(&happened); EndIfWaylandClosed())
            switch (happened.Type)
            {
                case SDL_EventType.SDL_EVENT_WINDOW_CLOSE_REQUESTED when !Device.CanClose():
                    BringToFront();
                    break;
                case SDL_EventType.SDL_EVENT_QUIT or SDL_EventType.SDL_EVENT_WINDOW_CLOSE_REQUESTED:
                    Close();
                    break;
                case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED or SDL_EventType.SDL_EVENT_WINDOW_RESIZED or
                    SDL_EventType.SDL_EVENT_WINDOW_DISPLAY_SCALE_CHANGED:
                    UpdateSize();
                    break;
                case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                    Input.ReleaseAll();
                    break;
                case SDL_EventType.SDL_EVENT_KEY_DOWN or SDL_EventType.SDL_EVENT_KEY_UP:
                    FeedKey(happened.key);
                    break;
                case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                    Input.FeedText(happened.text.GetText() ?? "");
                    break;
                case SDL_EventType.SDL_EVENT_TEXT_EDITING:
                    Input.FeedComposition(happened.edit.GetText() ?? "");
                    break;
                case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                    Input.FeedPointer(ToPixels(happened.motion.x, happened.motion.y));
                    break;
                case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN or SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP:
                    Input.FeedPointer(ToPixels(happened.button.x, happened.button.y));
                    FeedButton(happened.button);
                    break;
                case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                    Input.FeedWheel(happened.wheel.y);
                    break;
            }
    }

    private static void FeedKey(SDL_KeyboardEvent press)
    {
        if (KeyMap.Find(press) is not Key.None and var key)
            Input.FeedKey(key, press.down, press.repeat);
        if (press.down && !press.repeat && !TextInput.IsActive)
            Input.FeedText(KeyMap.TextOf(press));
    }

    private void FeedButton(SDL_MouseButtonEvent press)
    {
        // SDL numbers the buttons left, middle, right from 1.
        if (press.button is < 1 or > 3)
            return;
        var button = press.button switch { 1 => 0, 3 => 1, _ => 2 };
        var mask = (SDL_MouseButtonFlags)(1 << (press.button - 1));
        if ((_missedReleases & mask) != 0)
            Input.FeedButton(button, true);
        _missedReleases &= ~mask;
        Input.FeedButton(button, press.down);
    }

    /// <summary>Brings the window to the front, because the game asks the player a question before it closes. A task bar can also close
    /// minimised windows.</summary>
    private void BringToFront()
    {
        if ((SDL_GetWindowFlags(_window) & SDL_WindowFlags.SDL_WINDOW_MINIMIZED) != 0) SDL_RestoreWindow(_window);
        else SDL_RaiseWindow(_window);
    }

    /// <summary>Detects minimising and restoring by the window's state, because a window restored to its maximised size gets no
    /// event.</summary>
    private void TrackMinimised()
    {
        if ((SDL_GetWindowFlags(_window) & SDL_WindowFlags.SDL_WINDOW_MINIMIZED) != 0 == _isMinimised)
            return;
        _isMinimised = !_isMinimised;
        _missedReleases = _isMinimised ? 0 : SDL_GetMouseState(null, null) & ~SDL_GetGlobalMouseState(null, null);
        World.CallAll(behaviour => behaviour.OnPaused(_isMinimised));
    }

    private void UpdateSize()
    {
        int width, height;
        SDL_GetWindowSizeInPixels(_window, &width, &height);
        _density = SDL_GetWindowPixelDensity(_window) is > 0 and var density ? density : 1;
        Screen.SetWindowSize(width, height);
        if (Cursor != null) SDL_SetCursor(CreateCursor(Cursor));
    }

    private Vector2 ToPixels(float x, float y) => new(x * _density, Screen.WindowHeight - y * _density);

    private void SetTextInput(bool on, Vector2 caret, float height)
    {
        if (!on)
        {
            SDL_StopTextInput(_window);
            return;
        }
        var area = new SDL_Rect
        {
            x = (int)(caret.X / _density),
            y = (int)((Screen.WindowHeight - caret.Y - height) / _density),
            w = 1,
            h = (int)(height / _density),
        };
        SDL_SetTextInputArea(_window, &area, 0);
        if (!SDL_TextInputActive(_window))
            SDL_StartTextInput(_window);
    }

    private static void SetHints(string title)
    {
        // Prevents SDL from trying Wayland, which prints errors to the console if there is none.
        if (OperatingSystem.IsLinux() && string.IsNullOrEmpty(Environment.GetEnvironmentVariable("WAYLAND_DISPLAY")))
            SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "x11");
        // With XInput 2, SDL reports each click twice, and some window managers delay the second report until the first click is over: one
        // click then bought two items. Without it touchpads scroll by whole notches.
        SDL_SetHint("SDL_VIDEO_X11_XINPUT2", "0");
        // Keep SDL from quitting when the player closes the window, because Device.CanClose must be asked first.
        SDL_SetHint(SDL_HINT_QUIT_ON_LAST_WINDOW_CLOSE, "0");
        // Leaves Ctrl+C to the program, which saves first if it has to.
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
        // Set the name of the program, or task bars and volume mixers would show that of the .NET host.
        SDL_SetAppMetadata(title, null, title);
        // Scales mouse pointers like the desktop's own.
        SDL_SetHint(SDL_HINT_MOUSE_DPI_SCALE_CURSORS, "1");
    }

    private static void RequestOpenGL33()
    {
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_FLAGS, (int)SDL_GLContextFlag.SDL_GL_CONTEXT_FORWARD_COMPATIBLE_FLAG);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 0);
    }

    private void SetIcon(Texture2D icon)
    {
        fixed (byte* pixels = icon.Pixels)
        {
            var surface = SDL_CreateSurfaceFrom(icon.Width, icon.Height, SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888, (nint)pixels,
                icon.Width * 4);
            SDL_SetWindowIcon(_window, surface);
            SDL_DestroySurface(surface);
        }
    }
}
