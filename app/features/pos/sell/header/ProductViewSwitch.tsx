/*
 * Lets the user switch the products between grid and list. It is fully controlled: the choice is
 * reported through `onChange`, and the control moves once the parent passes the new `value`. The
 * option values have to be members of `PosView`.
 */
import { SegmentedControl } from '@torvi/ui';
import ListBullets from '~icons/ph/list-bullets';
import SquaresFour from '~icons/ph/squares-four-fill';
import type { PosView } from '../../cart/cartOnDevice.ts';

interface ProductViewSwitchProps {
  value: PosView;
  onChange: (view: PosView) => void;
}

export function ProductViewSwitch({ value, onChange }: ProductViewSwitchProps) {
  return (
    <SegmentedControl
      aria-label="Exibição dos produtos"
      hideLabels
      value={value}
      onChange={onChange}
      options={[
        { value: 'grid', label: 'Ver em grade', icon: <SquaresFour /> },
        { value: 'list', label: 'Ver em lista', icon: <ListBullets /> },
      ]}
      className="h-11 rounded-lg bg-dark-2 p-1"
    />
  );
}
