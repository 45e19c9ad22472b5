// @vitest-environment happy-dom
import { renderHook } from '@testing-library/react';
import { expect, test } from 'vitest';
import { useSeenValues } from './useSeenValues.ts';

test('a write names the values from the first input on, and the current ones before it', () => {
  const { result, rerender } = renderHook(
    ({ dueCents, hasTyped }) => useSeenValues(dueCents, hasTyped),
    { initialProps: { dueCents: 100_00, hasTyped: false } },
  );
  const steps = [
    { what: 'the cached record is loaded again', dueCents: 60_00, hasTyped: false, seen: 60_00 },
    { what: 'the user types', dueCents: 60_00, hasTyped: true, seen: 60_00 },
    { what: 'a colleague books a payment', dueCents: 10_00, hasTyped: true, seen: 60_00 },
    { what: 'the user clears the field', dueCents: 10_00, hasTyped: false, seen: 10_00 },
    { what: 'the user types again', dueCents: 10_00, hasTyped: true, seen: 10_00 },
  ];
  for (const { what, seen, ...props } of steps) {
    rerender(props);
    expect(result.current, what).toBe(seen);
  }
});
