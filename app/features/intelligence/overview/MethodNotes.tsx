/*
 * Renders fixed notes on how the figures are calculated, with the shop's charges filled in when
 * they are known.
 */
import { percentText } from '@torvi/contracts';

/** Explains which sales, charges and costs the figures include. */
export function MethodNotes({ chargesPercent }: { chargesPercent: number | undefined }) {
  // Undefined and 0 both give an empty string, so the formula then names the charges without a
  // number. The space is part of the text because the JSX puts it directly after the word.
  const charges = chargesPercent ? ` (${percentText(chargesPercent)})` : '';
  return (
    <section className="px-1">
      <h3 className="font-semibold text-label">Como lemos os números</h3>
      <ul className="mt-1.5 grid list-disc gap-2 pl-3.5 text-caption text-pretty text-ink-2 marker:text-control">
        <li>
          Entram as vendas concluídas no PDV e no catálogo, já sem as devoluções. Frete fica de
          fora.
        </li>
        <li>
          Margem = receita − encargos{charges} − custo das peças. Os encargos vêm de Configurações,
          Formação de preço.
        </li>
        <li>Tudo é recalculado toda madrugada. Use “Recalcular” para incluir as vendas de hoje.</li>
      </ul>
    </section>
  );
}
