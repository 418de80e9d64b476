namespace Dawnmere.Widgets;

/// <summary>Appends the vertices of rectangles. Positions and texture coordinates are left, bottom, right, top.</summary>
public static class Quads
{
    public static void Add(List<Vector3> verts, List<Vector2> uvs, List<uint> cols, in Vector4 place, in Vector4 texture, uint color)
    {
        verts.Add(new Vector3(place.X, place.Y, 0));
        verts.Add(new Vector3(place.X, place.W, 0));
        verts.Add(new Vector3(place.Z, place.W, 0));
        verts.Add(new Vector3(place.Z, place.Y, 0));
        uvs.Add(new Vector2(texture.X, texture.Y));
        uvs.Add(new Vector2(texture.X, texture.W));
        uvs.Add(new Vector2(texture.Z, texture.W));
        uvs.Add(new Vector2(texture.Z, texture.Y));
        for (var i = 0; i < 4; i++)
            cols.Add(color);
    }

    /// <summary>Appends nine quads: the corners keep their size, the edges are stretched in one direction, and the middle in
    /// both.</summary>
    /// <param name="middle">Fraction of the sprite's middle that is shown, horizontally and vertically. Partly filled bars are cut off
    /// there, because squeezing the whole middle into a few pixels would blur it.</param>
    public static void AddSliced(List<Vector3> verts, List<Vector2> uvs, List<uint> cols, in Vector4 place, in Vector4 outer,
        Vector4 border, in Vector4 inner, uint color, Vector2 middle)
    {
        // If there is not enough room for the borders, shrink them proportionally.
        var x0 = Math.Min(1, (place.Z - place.X) / Math.Max(1e-3f, border.X + border.Z));
        var y0 = Math.Min(1, (place.W - place.Y) / Math.Max(1e-3f, border.Y + border.W));
        border *= new Vector4(x0, y0, x0, y0);
        Span<float> x = [place.X, place.X + border.X, place.Z - border.Z, place.Z];
        Span<float> y = [place.Y, place.Y + border.Y, place.W - border.W, place.W];
        Span<float> u = [outer.X, inner.X, inner.Z, outer.Z];
        Span<float> v = [outer.Y, inner.Y, inner.W, outer.W];
        Span<float> right = [u[1], float.Lerp(u[1], u[2], middle.X), u[3]], top = [v[1], float.Lerp(v[1], v[2], middle.Y), v[3]];
        for (var column = 0; column < 3; column++)
            for (var row = 0; row < 3; row++)
                if (x[column] < x[column + 1] && y[row] < y[row + 1])
                    Add(verts, uvs, cols, new Vector4(x[column], y[row], x[column + 1], y[row + 1]),
                        new Vector4(u[column], v[row], right[column], top[row]), color);
    }

    public static void AddFilled(List<Vector3> verts, List<Vector2> uvs, List<uint> cols, in Vector4 place, in Vector4 texture,
        UIFillDirection direction, float amount, bool invert, uint color)
    {
        if (amount <= 0)
            return;
        if (direction == UIFillDirection.Radial && amount < 1)
        {
            AddRadial(verts, uvs, cols, place, texture, amount, invert, color);
            return;
        }
        var (from, to) = invert ? (1 - amount, 1f) : (0f, amount);
        var part = direction == UIFillDirection.Horizontal ? new Vector4(from, 0, to, 1) : new Vector4(0, from, 1, to);
        if (direction == UIFillDirection.Radial)
            part = new Vector4(0, 0, 1, 1);
        Add(verts, uvs, cols, Part(place, part), Part(texture, part), color);

        static Vector4 Part(in Vector4 whole, in Vector4 part) => new(
            whole.X + (whole.Z - whole.X) * part.X, whole.Y + (whole.W - whole.Y) * part.Y,
            whole.X + (whole.Z - whole.X) * part.Z, whole.Y + (whole.W - whole.Y) * part.W);
    }

    /// <summary>Appends a circular sector, as triangles from the centre to the edge.</summary>
    private static void AddRadial(List<Vector3> verts, List<Vector2> uvs, List<uint> cols, Vector4 place, Vector4 texture,
        float amount, bool invert, uint color)
    {
        var (from, to) = invert ? (1 - amount, 1f) : (0f, amount);
        for (var eighth = 0; eighth < 8; eighth++)
        {
            var a = Math.Max(from, eighth / 8f);
            var b = Math.Min(to, (eighth + 1) / 8f);
            if (a >= b)
                continue;
            var first = OnEdge(a);
            var second = OnEdge(b);
            Corner(new Vector2(0.5f));
            Corner(first);
            Corner(second);
            Corner(second);
        }

        void Corner(Vector2 at)
        {
            verts.Add(new Vector3(place.X + (place.Z - place.X) * at.X, place.Y + (place.W - place.Y) * at.Y, 0));
            uvs.Add(new Vector2(texture.X + (texture.Z - texture.X) * at.X, texture.Y + (texture.W - texture.Y) * at.Y));
            cols.Add(color);
        }

        // Returns the point on the edge of the unit square, clockwise from the top.
        static Vector2 OnEdge(float turn)
        {
            var (sin, cos) = MathF.SinCos(turn * MathF.Tau);
            var reach = 0.5f / Math.Max(MathF.Abs(sin), MathF.Abs(cos));
            return new Vector2(0.5f + sin * reach, 0.5f + cos * reach);
        }
    }
}
