// @vitest-environment happy-dom
import { renderHook } from '@testing-library/react';
import { expect, test } from 'vitest';
import { useSeenValues } from './useSeenValues.ts';

test('a write names the values that were on the screen at the latest input', () => {
  const { result, rerender } = renderHook(
    ({ dueCents, typedCents }) => useSeenValues(dueCents, typedCents && [typedCents]),
    { initialProps: { dueCents: 100_00, typedCents: null as number | null } },
  );
  const steps = [
    { what: 'the cached record is loaded again', dueCents: 60_00, typedCents: null, seen: 60_00 },
    { what: 'the user types', dueCents: 60_00, typedCents: 50_00, seen: 60_00 },
    { what: 'a colleague books a payment', dueCents: 10_00, typedCents: 50_00, seen: 60_00 },
    { what: 'the user corrects the amount', dueCents: 10_00, typedCents: 10_00, seen: 10_00 },
    { what: 'a colleague reverses the payment', dueCents: 60_00, typedCents: 10_00, seen: 10_00 },
    { what: 'the user clears the field', dueCents: 60_00, typedCents: null, seen: 60_00 },
  ];
  for (const { what, seen, ...props } of steps) {
    rerender(props);
    expect(result.current, what).toBe(seen);
  }
});
