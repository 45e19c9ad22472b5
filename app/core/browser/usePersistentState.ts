import { useEffect, useState } from 'react';
import { deviceStorage } from '../platform/deviceStorage.ts';

const changes = new EventTarget();

/** Keeps state in the device's storage under a key. All components with the same key are updated together. */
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
