using Engine;

namespace Q7B3.UI;

public class UIEventDelegate
{
    public delegate void Callback(UiEvent eventData);
}
