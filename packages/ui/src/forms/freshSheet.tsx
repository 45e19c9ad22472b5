import { type ComponentType, useState } from 'react';

/**
 * A sheet that begins afresh each time it opens: whatever it remembers, it remembers for one opening. While
 * it closes it stays as it was, also when its screen has already forgotten what it was about.
 *
 * What an earlier opening still awaits can't reach a later one: the callbacks given to `mutate` end with it.
 */
export function freshSheet<Props extends { open: boolean }>(Sheet: ComponentType<Props>) {
  return function FreshSheet(props: Props) {
    const [shown, setShown] = useState({ props, opening: props.open ? 1 : 0 });
    const { opening } = shown;
    const wasOpen = shown.props.open;
    if (props.open && props !== shown.props) {
      setShown({ props, opening: wasOpen ? opening : opening + 1 });
    } else if (!props.open && wasOpen) {
      setShown({ props: { ...shown.props, open: false }, opening });
    }
    return opening > 0 && <Sheet key={opening} {...shown.props} />;
  };
}
