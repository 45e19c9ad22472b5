import { useDebouncedValue } from '@torvi/ui';
import { useEffect, useEffectEvent, useState } from 'react';
import { useLocation, useNavigationType } from 'react-router';
import { useClearSearchParams } from './useClearSearchParams.ts';
import { useSearchParamState } from './useSearchParamState.ts';

/**
 * Manages the search box of a list. `text` is the typed text. `search` follows once the user stops typing for `pauseMs`
 * milliseconds, and is kept in the URL as `q`. `clear` empties the search without that delay. It also removes the query
 * parameters whose names are passed to it.
 */
export function useSearchText(pauseMs = 300) {
  const [saved, save] = useSearchParamState<string>('q', '');
  const [text, setText] = useState(saved);
  const typed = text.trim();
  const settled = useDebouncedValue(typed, pauseMs);

  const saveOnce = useEffectEvent((search: string) => {
    if (search !== saved) save(search);
  });
  useEffect(() => saveOnce(settled), [settled]);

  // Typing only replaces the URL. After any other navigation, such as the back button, the URL may have another search
  // text, which is then shown in the search box.
  const { key } = useLocation();
  const navigation = useNavigationType();
  const [readKey, setReadKey] = useState(key);
  if (key !== readKey) {
    setReadKey(key);
    if (navigation !== 'REPLACE') setText(saved);
  }

  const removeFromAddress = useClearSearchParams();
  function clear(...filters: string[]) {
    setText('');
    removeFromAddress('q', ...filters);
  }

  return { text, setText, search: typed === saved ? saved : settled, clear };
}
