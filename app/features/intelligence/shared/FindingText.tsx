import { cx, Highlight } from '@torvi/ui';
import { amountPattern } from '#core/money/maskMoney.ts';
import { useMaskAmounts } from '#core/money/useMaskAmounts.ts';

/** An amount, or a number with what it counts. A number that is part of a word, such as "12x", is none. */
const figure = new RegExp(
  `${amountPattern}|(?<![\\p{L}\\d])\\d+(?:\\.\\d+)*(?:,\\d+)?(?:\\s?(?:%|dias?|vendas?|peças?|unidades?|pedidos?|vezes))?(?![\\p{L}\\d])`,
  'gu',
);

interface FindingTextProps {
  text: string;
  /** For running text, where markers would be in the way of reading. */
  quiet?: boolean | undefined;
}

/** What the server wrote, with its figures picked out, and amounts hidden while they should be. */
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
