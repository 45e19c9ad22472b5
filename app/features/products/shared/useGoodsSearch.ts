import { useDebouncedValue, useScannedCode, useStillOpen } from '@torvi/ui';
import { type KeyboardEvent, useState } from 'react';

/**
 * A `SearchInput` for goods, and what to look for: not every letter of a name is worth a call. It gets what a barcode
 * reader reads, wherever the focus is, save for fields that have room for it.
 */
export function useGoodsSearch() {
  const [value, onChange] = useState('');
  const isStillOpen = useStillOpen();
  useScannedCode((code, canStay) => {
    const isWanted = !canStay && isStillOpen();
    if (isWanted) onChange(code.trim());
    return isWanted;
  });
  const field = {
    placeholder: 'Nome, código ou código de barras',
    value,
    onChange,
    // A barcode reader ends with Enter, which would send the form around the field.
    onKeyDown: (event: KeyboardEvent) => event.key === 'Enter' && event.preventDefault(),
  };
  return { search: useDebouncedValue(value.trim(), 250), field };
}
