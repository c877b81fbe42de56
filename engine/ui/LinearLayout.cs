/*
 * Sets items one after another along one axis and fits each on its own to the room across. The
 * base class fills Items when Layout measures, and MeasureItems then sums or compares what they
 * want. Arrange relies on that list, so a measuring of the same axis has to come first.
 */
namespace Engine;

/// <summary>A row, or a column from the top down.</summary>
public sealed class LinearLayout : LayoutGroup
{
    [Stored] bool vertical;
    public bool Vertical { get => vertical; set => Change(ref vertical, value); }

    // The items get the sizes they want, else they keep their own
    [Stored] bool sizeItems;
    public bool SizeItems { get => sizeItems; set => Change(ref sizeItems, value); }

    // Sized items share the room left over even if they don't ask for it
    [Stored] bool stretchItems;
    public bool StretchItems { get => stretchItems; set => Change(ref stretchItems, value); }

    [Stored] float spacing;
    public float Spacing { get => spacing; set => Change(ref spacing, value); }

    /// <summary>
    /// Axis 0 is the width and 1 the height: a row runs along 0, a column along 1.
    /// </summary>
    bool IsAlong(int axis) => axis == 1 == vertical;

    /// <summary>
    /// Three items with a spacing of 5 need 10; without the lower bound an empty layout would want
    /// -5.
    /// </summary>
    float Gaps => spacing * Math.Max(0, Items.Count - 1);

    Lengths WantedBy(Transform item, int axis)
    {
        // Unsized items count with their present length and have no flexible share, so
        // stretchItems does nothing for them.
        if (!sizeItems)
        {
            float length = Length(item, axis);
            return new Lengths { Min = length, Preferred = length };
        }
        Lengths wanted = Layout.WantedBy(item, axis);
        if (stretchItems) wanted.Flexible = Math.Max(1, wanted.Flexible);
        return wanted;
    }

    private protected override Lengths MeasureItems(int axis)
    {
        if (IsAlong(axis))
        {
            Lengths sum = Sum(axis);
            sum.Min += Gaps;
            sum.Preferred += Gaps;
            return sum;
        }
        var most = new Lengths();
        foreach (Transform item in Items)
        {
            Lengths wanted = WantedBy(item, axis);
            most.Min = Math.Max(most.Min, wanted.Min);
            most.Preferred = Math.Max(most.Preferred, wanted.Preferred);
            most.Flexible = Math.Max(most.Flexible, wanted.Flexible);
        }
        return most;
    }

    Lengths Sum(int axis)
    {
        var sum = new Lengths();
        foreach (Transform item in Items)
        {
            Lengths wanted = WantedBy(item, axis);
            sum.Min += wanted.Min;
            sum.Preferred += wanted.Preferred;
            sum.Flexible += wanted.Flexible;
        }
        return sum;
    }

    public override void Arrange(int axis)
    {
        if (IsAlong(axis)) ArrangeAlong(axis);
        else ArrangeAcross(axis);
    }

    void ArrangeAcross(int axis)
    {
        float room = Room(axis);
        foreach (Transform item in Items)
        {
            Lengths wanted = WantedBy(item, axis);
            // The minimum wins even over the room: with 100 free, 150 preferred and 120 as minimum
            // the item gets 120 and sticks out by 20.
            float length = wanted.Flexible > 0 ? room : Math.Min(wanted.Preferred, room);
            length = Math.Max(length, wanted.Min);
            Place(item, axis, (room - length) * Align.Before(axis), length);
        }
    }

    void ArrangeAlong(int axis)
    {
        Lengths sum = Sum(axis);
        float room = Room(axis) - Gaps;
        float spare = Math.Max(0, room - sum.Preferred);
        // The part of the way from preferred down to minimum that all items must go. With 60 as
        // minimum, 100 preferred and 80 free it is 0.5. At 1 they stay at their minimum and run
        // over; equal sums would divide by zero.
        float lack = sum.Preferred > sum.Min ? Math.Clamp((sum.Preferred - room) / (sum.Preferred - sum.Min), 0, 1) : 0;

        // Flexible items use up the spare room, so nothing is left to align.
        float at = sum.Flexible > 0 ? 0 : spare * Align.Before(axis);
        foreach (Transform item in Items)
        {
            Lengths wanted = WantedBy(item, axis);
            float length = wanted.Preferred - lack * (wanted.Preferred - wanted.Min);
            // A spare 30 between shares of 1 and 2 becomes 10 and 20.
            if (sum.Flexible > 0) length += spare * wanted.Flexible / sum.Flexible;
            Place(item, axis, at, length);
            at += length + spacing;
        }
    }
}
