using Engine;
using Q7B3.UI;

namespace Q7B3;

/// <summary>One of the players on the court, with a picture for each pose.</summary>
/// <param name="facing">1 to the right, -1 to the left.</param>
public class PlayerView(UILink parts, string name, int facing)
{
    const float PictureMetre = 97;      // units of the pictures

    readonly Transform _poses = parts.GetTS(name)!;
    readonly Transform _shadow = parts.GetTS(name + "Shadow")!;

    public void Show(Vector3 place, int pose)
    {
        Vector3 seen = CourtView.See(place);
        float scale = seen.z / PictureMetre;
        _poses.AnchoredPosition = seen;
        _poses.LocalScale = new Vector3(scale * facing, scale, 1);
        for (int i = 0; i < _poses.Count; i++) _poses[i].Owner.Active = i == pose;
        ShowShadow(_shadow, place);
    }

    public static void ShowShadow(Transform shadow, Vector3 place)
    {
        Vector3 seen = CourtView.See(new Vector3(place.x, 0, place.z));
        shadow.AnchoredPosition = seen;
        shadow.LocalScale = Vector3.one * (seen.z / PictureMetre);
    }
}
