import { cx, Highlight } from '@torvi/ui';
import { amountPattern } from '#core/money/maskAmounts.ts';
import { useMaskAmounts } from '#core/money/useMaskAmounts.ts';

/** Matches amounts, and numbers with their unit. A number that is part of a word, such as "12x", doesn't match. */
const figure = new RegExp(
  `${amountPattern}|(?<![\\p{L}\\d])\\d+(?:\\.\\d+)*(?:,\\d+)?(?:\\s?(?:%|dias?|vendas?|peças?|unidades?|pedidos?|vezes))?(?![\\p{L}\\d])`,
  'gu',
);

interface FindingTextProps {
  text: string;
  /** Whether figures are only slightly emphasized, for longer texts. */
  quiet?: boolean | undefined;
}

/** Shows a text from the server with its figures highlighted. Amounts are masked while the user hides amounts. */
export function FindingText({ text, quiet }: FindingTextProps) {
  return splitFigures(useMaskAmounts()(text)).map(({ start, part, isFigure }) => {
    if (!isFigure) return part;
    return (
      <span key={start} className={cx('whitespace-nowrap', quiet && 'font-medium text-ink')}>
        {quiet ? part : <Highlight>{part}</Highlight>}
      </span>
    );
  });
}

export function splitFigures(text: string) {
  const parts: { start: number; part: string; isFigure: boolean }[] = [];
  let start = 0;
  for (const { index, 0: part } of text.matchAll(figure)) {
    if (index > start) parts.push({ start, part: text.slice(start, index), isFigure: false });
    parts.push({ start: index, part, isFigure: true });
    start = index + part.length;
  }
  if (start < text.length) parts.push({ start, part: text.slice(start), isFigure: false });
  return parts;
}
