import { useDebouncedValue } from '@torvi/ui';
import { useEffect, useEffectEvent, useState } from 'react';
import { useLocation, useNavigationType } from 'react-router';
import { useClearSearchParams } from './useClearSearchParams.ts';
import { useSearchParamState } from './useSearchParamState.ts';

/**
 * The search box of a list: `text` is what stands in it, `search` what to look for. That follows once
 * typing pauses for `pauseMs`, and is kept in the address as `q`. `clear` takes the search away without that
 * pause, together with the filters that it names.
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

  // The screen itself only replaces its address: any other move is a link or the back button, which may
  // have led to another search.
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
