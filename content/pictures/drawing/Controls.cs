/*
 * Paints the sprites of the interface controls into an atlas, one sprite for each look of a
 * control. Draw registers a name, a size, a border where the sprite may be stretched, and a
 * painter that calls one of the private methods. Those work from back to front, usually dark edge,
 * metal rim, body, then light and shade, so the order of the calls is part of the picture. They
 * share no state; coordinates are pixels of the sprite, and a size that is not passed in is
 * written into the numbers of the method.
 */
using SkiaSharp;
using static Dawnmere.Pictures.Brush;
using static Dawnmere.Pictures.Palette;

namespace Dawnmere.Pictures;

/// <summary>Buttons, check boxes, sliders, tabs and bars. Each state is a sprite of its own.</summary>
public static class Controls
{
    /// <summary>
    /// These words become part of the sprite names and are also matched in Button and Close. A word
    /// that is missing there raises no error: Button falls back to its grey colours, Close to its
    /// normal ones.
    /// </summary>
    private static readonly string[] States = ["normal", "hover", "pressed", "disabled"];

    public static void Draw(Atlas atlas)
    {
        // As small as the smallest button. If the middle part had to shrink, the border beside it would be blurred.
        foreach (var state in States)
        {
            // The border of 32 and 20 leaves a middle of 96 - 64 = 32 by 56 - 40 = 16 to stretch.
            // The corner radius of 16 has to stay below both numbers, or part of a curve would be
            // stretched too.
            atlas.Add($"button_main_{state}", 96, 56, Border.Sides(32, 20), c => Button(c, 96, 56, 16, state, true));
            atlas.Add($"button_plain_{state}", 96, 56, Border.Sides(32, 20), c => Button(c, 96, 56, 16, state, false));
            atlas.Add($"button_round_{state}", 88, 88, c => Button(c, 88, 88, 42, state, false));
            atlas.Add($"close_{state}", 64, 64, c => Close(c, state));
        }
        foreach (var (name, hover) in new[] { ("", false), ("_hover", true) })
        {
            atlas.Add($"check_off{name}", 56, 56, c => Tick(c, false, false, hover));
            atlas.Add($"check_on{name}", 56, 56, c => Tick(c, false, true, hover));
            atlas.Add($"radio_off{name}", 56, 56, c => Tick(c, true, false, hover));
            atlas.Add($"radio_on{name}", 56, 56, c => Tick(c, true, true, hover));
        }
        atlas.Add("selectState_normal2", 56, 56, c => Tick(c, true, false, false));
        // The flags are round, on and hover. This name therefore stands for the chosen look: the
        // dot is drawn while the rim stays plain, as in radio_on.
        atlas.Add("selectState_hover2", 56, 56, c => Tick(c, true, true, false));
        atlas.Add("switch_off", 112, 60, c => Switch(c, false));
        atlas.Add("switch_on", 112, 60, c => Switch(c, true));
        // The switch that locks the chat: a knob that slides over the track, with a padlock in the middle.
        atlas.Add("Talk_Button_SuoDingSlot1", 184, 60, c => Track(c, 184, false));
        atlas.Add("Talk_Button_SuoDingSlot2", 184, 60, c => Track(c, 184, true));
        atlas.Add("Talk_Button_Suo", 44, 44, c => Padlock(c, false));
        atlas.Add("Talk_Button_KaiSuo", 44, 44, c => Padlock(c, true));
        atlas.Add("tab_off", 160, 80, new Border(32, 32, 32, 12), c => Tab(c, 0));
        atlas.Add("tab_hover", 160, 80, new Border(32, 32, 32, 12), c => Tab(c, 1));
        atlas.Add("tab_on", 160, 80, new Border(32, 32, 32, 12), c => Tab(c, 2));
        atlas.Add("textbox", 128, 72, Border.Sides(24, 24), c => Field(c, false));
        atlas.Add("textbox_focus", 128, 72, Border.Sides(24, 24), c => Field(c, true));
        atlas.Add("slider_bar", 96, 20, Border.Sides(12, 8), c => Frames.Hollow(c, 96, 20, 10, Hex(0x0d181b)));
        atlas.Add("slider_fill", 96, 20, Border.Sides(12, 8), c => Liquid(c, 96, 20, AmberLight, Amber, AmberDark));
        atlas.Add("slider_thumb", 56, 56, c => Thumb(c, false));
        atlas.Add("slider_thumb_hover", 56, 56, c => Thumb(c, true));
        // Only lines are drawn, so the middle stays clear. Their widths are chosen to meet: the
        // rim covers 1.75 to 4.25 from the edge of the sprite, and the seam starts at 4.25.
        atlas.Add("progress_frame", 160, 40, Border.Sides(20, 16), c =>
        {
            using var outer = Box(1, 1, 158, 38, 12);
            c.Line(outer, 2, Night.Alpha(.9));
            using var rim = Box(3, 3, 154, 34, 10);
            c.Line(rim, 2.5f, Frames.Brushed(2, 38));
            using var seam = Box(5, 5, 150, 30, 8);
            c.Line(seam, 1.5f, Night.Alpha(.8));
        });
        atlas.Add("progress_back", 160, 32, Border.Sides(14, 12), c => Frames.Hollow(c, 160, 32, 9, Hex(0x0c1518).Alpha(.88)));
        atlas.Add("progress_red", 160, 28, Border.Sides(12, 10), c => Liquid(c, 160, 28, Hex(0xff8a6a), Hex(0xd8392f), Hex(0x8c1620)));
        atlas.Add("progress_blue", 160, 28, Border.Sides(12, 10), c => Liquid(c, 160, 28, Hex(0x86d4ff), Hex(0x2f86d6), Hex(0x184a8f)));
        atlas.Add("progress_gold", 160, 28, Border.Sides(12, 10), c => Liquid(c, 160, 28, Hex(0xffe79a), Hex(0xe8ac34), Hex(0xa06a16)));
        atlas.Add("progress_green", 160, 28, Border.Sides(12, 10), c => Liquid(c, 160, 28, Hex(0xc4f08a), Hex(0x5cae3c), Hex(0x2c6a28)));
        atlas.Add("scroll_track", 20, 96, Border.Sides(8, 16), c => Frames.Hollow(c, 20, 96, 9, Hex(0x0d181b).Alpha(.7)));
        atlas.Add("scroll_thumb", 20, 96, Border.Sides(8, 20), c => Grip(c, Gold.Mix(SlateLight, .35)));
        atlas.Add("scroll_thumb_hover", 20, 96, Border.Sides(8, 20), c => Grip(c, AmberLight.Mix(Gold, .3)));
    }

    /// <summary>
    /// Four boxes lie on top of one another, and of the lower ones only a narrow band stays
    /// visible. What a box loses on each side also comes off its radius, which keeps the curves
    /// parallel: 16 becomes 14.5, 12 and 10.5. The radius must therefore be above 5.5.
    /// </summary>
    private static void Button(SKCanvas c, float w, float h, float radius, string state, bool main)
    {
        // "disabled" has no line of its own and takes the grey default, so main and plain buttons
        // look alike in that state. The pressed colours run from dark to light, the reverse of the
        // normal ones, which makes the body look pushed in.
        var (top, middle, bottom) = (main, state) switch
        {
            (true, "normal") => (Hex(0xffd27a), Hex(0xf0a03c), Hex(0xcf7420)),
            (true, "hover") => (Hex(0xffe5a2), Hex(0xfbb650), Hex(0xe08829)),
            (true, "pressed") => (Hex(0xb7641c), Hex(0xd68328), Hex(0xe69a3c)),
            (false, "normal") => (Hex(0x4d7780), Hex(0x365a63), Hex(0x28464e)),
            (false, "hover") => (Hex(0x689aa2), Hex(0x47737c), Hex(0x345962)),
            (false, "pressed") => (Hex(0x1d343a), Hex(0x27444b), Hex(0x31525a)),
            _ => (Hex(0x4b5a5e), Hex(0x3d4a4e), Hex(0x323d41)),
        };
        var idle = state == "disabled";
        var down = state == "pressed";
        using var edge = Box(.5f, .5f, w - 1, h - 1, radius);
        c.Fill(edge, Night.Alpha(idle ? .6 : .9));
        using var rim = Box(2, 2, w - 4, h - 4, radius - 1.5f);
        c.Fill(rim, idle ? Down(0, h, Hex(0x76868a), Hex(0x4c595d)) : state == "hover" ? Down(0, h, Cream, GoldLight, Gold) : Frames.Brushed(0, h));
        using var seam = Box(4.5f, 4.5f, w - 9, h - 9, radius - 4);
        c.Fill(seam, main && !idle ? Hex(0x5e2d0c) : Night);
        using var body = Box(6, 6, w - 12, h - 12, radius - 5.5f);
        c.Fill(body, Down(6, h - 6, top, middle, bottom));
        // A positive vertical offset puts the inner shade at the upper edge, a negative one at the
        // lower edge. Pressed buttons get a shadow from above; the others get a light upper edge,
        // a dark lower edge and a wide, weak light on top.
        if (down)
            c.Inner(body, 6, SKColors.Black.Alpha(.5), 0, 5);
        else
        {
            c.Inner(body, .8f, SKColors.White.Alpha(idle ? .12 : main ? .7 : .38), 0, 2);
            c.Inner(body, 7, (main ? AmberDark.Shaded(.2) : Night).Alpha(idle ? .2 : .4), 0, -5);
            c.Inner(body, 8, SKColors.White.Alpha(idle ? .04 : main ? .2 : .09), 0, 4);
        }
        if (state == "hover")
            c.Inner(body, 8, (main ? Hex(0xfff2c4) : SlateGlow).Alpha(.5));
    }

    private static void Close(SKCanvas c, string state)
    {
        var (ground, cross) = state switch
        {
            "hover" => (Hex(0xa8402c), SKColors.White),
            "pressed" => (Hex(0x6b2418), GoldLight),
            "disabled" => (Hex(0x38464a), Hex(0x87979a)),
            _ => (Hex(0x2a4850), GoldLight),
        };
        using var edge = Disc(32, 32, 30);
        c.Fill(edge, Night.Alpha(.9));
        using var rim = Disc(32, 32, 28.5f);
        c.Fill(rim, state == "disabled" ? Down(0, 64, Hex(0x76868a), Hex(0x4c595d)) : Frames.Brushed(3, 61));
        using var body = Disc(32, 32, 25.5f);
        c.Fill(body, Down(6, 58, ground.Lit(.18), ground, ground.Shaded(.3)));
        // The shade changes sides with the state: an offset of 4 darkens the top when pressed, -3
        // the bottom otherwise.
        c.Inner(body, 4, SKColors.Black.Alpha(state == "pressed" ? .55 : .3), 0, state == "pressed" ? 4 : -3);
        using var mark = Shape("M23 23 L41 41 M41 23 L23 41");
        // The dark copy of the cross is wider and 1.5 lower, so it shows as a shadow. Save and
        // Restore keep that shift away from the cross itself.
        c.Save();
        c.Translate(0, 1.5f);
        c.Line(mark, 6.5f, Night.Alpha(.6));
        c.Restore();
        c.Line(mark, 5, cross);
    }

    /// <summary>
    /// The three shapes of the frame are picked once for round or square, and after that the same
    /// steps paint both. The empty state ends after the well, so anything added below that return
    /// appears only when the control is on.
    /// </summary>
    private static void Tick(SKCanvas c, bool round, bool on, bool hover)
    {
        using var edge = round ? Disc(28, 28, 25) : Box(4, 4, 48, 48, 10);
        using var rim = round ? Disc(28, 28, 23.5f) : Box(5.5f, 5.5f, 45, 45, 9);
        using var well = round ? Disc(28, 28, 20.5f) : Box(8.5f, 8.5f, 39, 39, 6);
        c.Fill(edge, Night.Alpha(.9));
        c.Fill(rim, hover ? Down(5, 51, Cream, GoldLight, Gold) : Frames.Brushed(5, 51));
        c.Fill(well, hover ? Hex(0x243f46) : Hex(0x132226));
        c.Inner(well, 4, SKColors.Black.Alpha(.6), 0, 3);
        if (!on)
            return;
        if (round)
        {
            // The gradient from 17 to 39 matches the dot, 28 - 11 to 28 + 11. Change the radius
            // and these two numbers together.
            using var dot = Disc(28, 28, 11);
            c.Soft(dot, 6, Amber.Alpha(.6));
            c.Fill(dot, Down(17, 39, AmberLight.Lit(.3), AmberLight, Amber));
            return;
        }
        using var mark = Shape("M17 28.5 L25.5 37 L42 17");
        c.Save();
        c.Translate(0, 2);
        c.Line(mark, 8, Night.Alpha(.7));
        c.Restore();
        c.Line(mark, 6.5f, Down(15, 39, AmberLight.Lit(.35), AmberLight, Amber));
    }

    private static void Switch(SKCanvas c, bool on)
    {
        Track(c, 112, on);
        // The two positions mirror each other, 112 - 30 = 82, and 30 is the middle of the track, 6
        // + 48 / 2. The radius of 22 lets the knob stand out 2 above and below the well, which is
        // 40 high.
        Knob(c, on ? 82 : 30, 30, 22, on ? Cream : Hex(0xa9b9ba));
    }

    private static void Padlock(SKCanvas c, bool isOpen)
    {
        // The closed bow ends at 22 on both sides, behind the body that starts at 20. The open one
        // stops at 14 on the right, which leaves a gap above the body.
        using var bow = Shape(isOpen ? "M13 22 V13 C13 1 31 1 31 13 V14" : "M13 22 V15 C13 3 31 3 31 15 V22");
        using var body = Box(8, 20, 28, 21, 4);
        using var hole = Box(20, 26, 4, 9, 2);
        c.Line(bow, 7, Night.Alpha(.8));
        c.Line(bow, 4, Cream.Shaded(.15));
        // The outline comes before the fill, which then covers its inner half; 1.25 of the 2.5
        // remain outside.
        c.Line(body, 2.5f, Night.Alpha(.8));
        c.Fill(body, Down(20, 41, Cream, Gold));
        c.Fill(hole, Night);
    }

    /// <summary>
    /// The radii are half of the heights 48, 45 and 40, so the ends are half circles at any width
    /// that exceeds the height. No knob is painted here; Switch adds one on top.
    /// </summary>
    private static void Track(SKCanvas c, float width, bool on)
    {
        using var edge = Box(2, 6, width - 4, 48, 24);
        using var rim = Box(3.5f, 7.5f, width - 7, 45, 22.5f);
        using var well = Box(6, 10, width - 12, 40, 20);
        c.Fill(edge, Night.Alpha(.9));
        c.Fill(rim, Frames.Brushed(7, 53));
        c.Fill(well, on ? Down(10, 50, AmberDark, Amber) : Down(10, 50, Hex(0x101c20), Hex(0x1f343a)));
        c.Inner(well, 5, SKColors.Black.Alpha(.55), 0, 4);
    }

    /// <summary>
    /// The shadow lies 2.5 lower and must be painted first. The radius has to be above 1.8, the
    /// width of the brown edge that the body leaves free.
    /// </summary>
    private static void Knob(SKCanvas c, float x, float y, float radius, SKColor color)
    {
        using var shadow = Disc(x, y + 2.5f, radius);
        c.Soft(shadow, 2.5f, SKColors.Black.Alpha(.6));
        using var edge = Disc(x, y, radius);
        c.Fill(edge, Hex(0x4b3517));
        using var body = Disc(x, y, radius - 1.8f);
        c.Fill(body, Down(y - radius, y + radius, color.Lit(.5), color, color.Shaded(.28)));
        c.Inner(body, 1, SKColors.White.Alpha(.7), 0, 1.5f);
    }

    private static void Thumb(SKCanvas c, bool hover)
    {
        if (hover)
        {
            // Painted before the knob of the same radius, so only the blurred part outside it
            // stays visible.
            using var glow = Disc(28, 27, 20);
            c.Soft(glow, 4, AmberLight.Alpha(.8));
        }
        Knob(c, 28, 27, 20, hover ? GoldLight : Gold.Lit(.2));
        using var eye = Disc(28, 27, 6);
        // Dark above and light below, the reverse of the knob, so the eye looks sunk in.
        c.Fill(eye, Down(21, 33, AmberDark, Amber));
    }

    /// <summary>A tab on the upper edge of a panel. The selected one is open towards the panel.</summary>
    private static void Tab(SKCanvas c, int state)
    {
        // Tabs that are not selected start 8 lower: their upper edge lies at 9 instead of 1. Keep
        // this a whole number, because the path text below is formatted in the current culture,
        // and a decimal comma would split one number into two.
        var lift = state == 2 ? 0 : 8;
        using var outline = Shape($"M1 81 V{lift + 15} Q1 {lift + 1} 15 {lift + 1} H145 Q159 {lift + 1} 159 {lift + 15} V81 Z");
        var (top, bottom) = state switch
        {
            0 => (Hex(0x22393f), Hex(0x17272c)),
            1 => (Hex(0x3d656e), Hex(0x24404a)),
            _ => (Hex(0x57838b), SlateLight.Mix(Slate, .45)),
        };
        c.Save();
        // The outline runs down to 81, below the sprite, and the clip cuts off what its lines
        // paint there.
        c.ClipRect(SKRect.Create(0, 0, 160, 80));
        c.Fill(outline, Down(lift, 80, top, bottom));
        // The lines painted next cover 3 pixels inside the outline. The offset of 4.5 moves the
        // light far enough down to show below them.
        c.Inner(outline, 1, SlateGlow.Lit(.3).Alpha(state == 0 ? .25 : .6), 0, 4.5f);
        c.Line(outline, 6, Night.Alpha(.85));
        c.Line(outline, 3, state == 2 ? Down(0, 80, GoldLight, AmberLight, Gold) : Down(0, 80, Gold.Alpha(.8), GoldDark));
        c.Restore();
        if (state != 2)
            return;
        using var light = Box(40, 5, 80, 4, 2);
        c.Soft(light, 5, AmberLight.Alpha(.8));
    }

    private static void Field(SKCanvas c, bool focus)
    {
        Frames.Hollow(c, 128, 72, 10, Hex(0x0e1a1e).Alpha(.94));
        using var rim = Box(2.5f, 2.5f, 123, 67, 9);
        if (!focus)
        {
            c.Line(rim, 2, Down(2, 70, GoldDark.Alpha(.8), Gold.Alpha(.75)));
            return;
        }
        // The glow comes before the line, so the bright rim stays sharp on top of it.
        using var inside = Box(4, 4, 120, 64, 8);
        c.Inner(inside, 7, Amber.Alpha(.55));
        c.Line(rim, 3, Down(2, 70, AmberLight.Lit(.3), AmberLight, Amber));
    }

    /// <summary>The filled part of a bar, like a liquid in a glass: light at the top, dark at the bottom.</summary>
    private static void Liquid(SKCanvas c, float w, float h, SKColor light, SKColor color, SKColor deep)
    {
        // All measures except the width follow from the height, so bars of 20 and 28 look alike.
        // For 28 the gloss starts at 5.6 and its round end is over at 9.24, inside the border of
        // 12, so stretching does not distort it.
        using var body = Box(0, 0, w, h, h * .28f);
        c.Fill(body, Down(0, h, color.Mix(light, .45), color, color.Mix(deep, .55), deep));
        using var gloss = Box(h * .2f, h * .12f, w - h * .4f, h * .26f, h * .13f);
        c.Fill(gloss, Down(h * .1f, h * .4f, light.Lit(.5).Alpha(.75), light.Alpha(.2)));
        c.Inner(body, 1.2f, deep.Shaded(.35).Alpha(.8));
    }

    /// <summary>
    /// The shading runs across and not down, so it stays the same when the middle is stretched
    /// lengthwise.
    /// </summary>
    private static void Grip(SKCanvas c, SKColor color)
    {
        using var edge = Box(1, 1, 18, 94, 9);
        c.Fill(edge, Night.Alpha(.9));
        using var body = Box(3, 3, 14, 90, 7);
        c.Fill(body, Across(3, 17, color.Lit(.35), color, color.Shaded(.35)));
    }
}
