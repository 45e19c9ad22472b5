import { useDebouncedValue, useScannedCode, useStillOpen } from '@torvi/ui';
import { type KeyboardEvent, useState } from 'react';

/**
 * Returns the props of a `SearchInput` for products, and the debounced search text. Scanned codes are entered into this
 * search, unless they were scanned into a text field that accepts them.
 */
export function useProductSearchField() {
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
    // A barcode reader ends with Enter, which would submit the surrounding form.
    onKeyDown: (event: KeyboardEvent) => event.key === 'Enter' && event.preventDefault(),
  };
  return { search: useDebouncedValue(value.trim(), 250), field };
}
