// @vitest-environment happy-dom
import { cleanup, render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { useState } from 'react';
import { afterEach, expect, test, vi } from 'vitest';
import { MeasureInput } from './MeasureInput.tsx';
import { packageAdvice } from './packageAdvice.ts';

/**
 * Records what the field reports, so that a test can check the last measure.
 */
const reported = vi.fn<(measure: number | null) => void>();
// Each case needs a page with a single text box and an empty call record; otherwise `getByRole` or
// `lastCall` could pick up leftovers from the case before.
afterEach(() => {
  cleanup();
  reported.mockReset();
});

/**
 * Feeds each reported measure back as `value`, as a real form does.
 */
function Form({ integer }: { integer: boolean | undefined }) {
  const [value, setValue] = useState<number | null>(null);
  const change = (measure: number | null) => {
    reported(measure);
    setValue(measure);
  };
  return <MeasureInput value={value} onChange={change} suffix="cm" integer={integer} />;
}

/**
 * The height has a decimal, so that the expected text also covers the decimal comma.
 */
const usual = { weightGrams: 300, lengthCm: 25, widthCm: 20, heightCm: 5.5 };
const usualText = 'Em branco, o frete usa a embalagem padrão da loja: 300 g, 25 × 20 × 5,5 cm.';

// 100 + 50 + 50 = 200 lies exactly on both size limits and passes them, so that case reaches the
// weight check, where 30,001 g is one gram too much.
test.each([
  { box: [90, 60, 60], weight: 500, tone: 'danger', text: 'Passa do limite dos Correios' },
  { box: [101, 10, 10], weight: 500, tone: 'danger', text: '(100 cm num lado e 200 cm' },
  { box: [100, 50, 50], weight: 30_001, tone: 'danger', text: 'Passa de 30 kg' },
  { box: [40, 40, 40], weight: 2_000, tone: 'warning', text: 'peso cúbico de 10,7 kg' },
  { box: [40, 40, 40], weight: 12_000, tone: 'plain', text: 'usa este peso e estas medidas' },
  { box: [30, 20, 10], weight: 100, tone: 'plain', text: 'usa este peso e estas medidas' },
  { box: [30, 20, null], weight: 100, tone: 'plain', text: 'Preencha as três medidas' },
  { box: [30, 20, 10], weight: null, tone: 'plain', text: usualText },
  { box: [null, null, null], weight: 100, tone: 'plain', text: usualText },
])('a box of $box cm with $weight g: $text', ({ box, weight, tone, text }) => {
  const [lengthCm = null, widthCm = null, heightCm = null] = box;
  const advice = packageAdvice({ weightGrams: weight, lengthCm, widthCm, heightCm }, usual);
  // The tone must match exactly, the text only has to contain the excerpt.
  expect(advice).toEqual({ tone, text: expect.stringContaining(text) });
});

// Covers rounding to one decimal or to whole numbers, a point as decimal separator, and stray
// characters. `left` is the text that remains after the field loses focus.
test.each([
  { typed: '12,34', value: 12.3, left: '12,3' },
  { typed: '1.5', value: 1.5, left: '1,5' },
  { typed: 'abc', value: null, left: '' },
  { typed: '7,5,', value: 7.5, left: '7,5' },
  { typed: '1200,5 g', integer: true, value: 1_201, left: '1201' },
])('a measure typed as "$typed" is $value', async ({ typed, integer, value, left }) => {
  render(<Form integer={integer} />);
  const field = screen.getByRole<HTMLInputElement>('textbox');
  await userEvent.type(field, typed);
  // `lastCall` is undefined if nothing was reported, so "abc" may either report null or stay
  // silent.
  expect(reported.mock.lastCall?.[0] ?? null).toBe(value);
  // Takes the focus away from the field, after which it shows the measure in its final form.
  await userEvent.click(document.body);
  expect(field.value).toBe(left);
});
