import { useEffect, useState } from 'react';
import { deviceStorage } from '../platform/deviceStorage.ts';

const changes = new EventTarget();

/** State that this device remembers under a key. Places that share the key change together. */
export function usePersistentState<Value>(key: string, defaultValue: Value) {
  const [value, setValue] = useState(() => readSaved(key, defaultValue));

  useEffect(() => {
    const follow = () => setValue((current) => readSaved(key, current));
    changes.addEventListener(key, follow);
    return () => changes.removeEventListener(key, follow);
  }, [key]);

  function save(next: Value) {
    setValue(next);
    deviceStorage.set(key, JSON.stringify(next));
    changes.dispatchEvent(new Event(key));
  }

  return [value, save] as const;
}

function readSaved<Value>(key: string, otherwise: Value): Value {
  const saved = deviceStorage.get(key);
  if (saved === null) return otherwise;
  try {
    return JSON.parse(saved);
  } catch {
    return otherwise;
  }
}
