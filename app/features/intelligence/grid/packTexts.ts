import {
  countLabel,
  joinList,
  percentText,
  type SizeGridSuggestion,
  sumOf,
} from '@torvi/contracts';

/** Lists the pieces in a pack: "2 P, 4 M, 4 G e 2 GG". */
export const packText = ({ lines }: Pick<SizeGridSuggestion, 'lines'>) =>
  joinList(lines.filter(({ qty }) => qty > 0).map(({ value, qty }) => `${qty} ${value}`));

/** Explains what the suggested pack is based on, and which sizes got no piece in it. */
export function packBasisText({ lines, packSize, optionName }: SizeGridSuggestion): string {
  const pieces = sumOf(lines, ({ qty }) => qty);
  const total = pieces === packSize ? '' : `, ${countLabel(pieces, 'peça', 'peças')} no total`;
  const leftOut = lines
    .filter(({ qty, percent }) => qty === 0 && percent > 0)
    .map(({ value, percent }) => `${value} (${percentText(percent)})`);
  const [stayed, comes] = leftOut.length === 1 ? ['ficou', 'entra'] : ['ficaram', 'entram'];
  const rest =
    leftOut.length > 0
      ? ` ${joinList(leftOut)} ${stayed} sem peça neste pacote: num pacote maior, ${comes}.`
      : '';
  return `A proporção segue as vendas de cada ${optionName.toLowerCase()} no período${total}.${rest}`;
}
