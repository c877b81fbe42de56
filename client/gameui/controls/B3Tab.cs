/*
 * Inherits everything from Tab and adds no behaviour of its own.
 */
using VTPublic.UI;

namespace Q7B3.UI;

public class B3Tab : Tab;
