/*
 * Shows the suggested proportion of sizes for the next purchase, as a bar and as the contents of
 * one pack. GridCell asks for the grid with the usual period and pack size, and AnalysisCell deals
 * with loading and failure. A loaded report can still lack a suggestion, in which case a text says
 * what is needed for one.
 */
import type { SizeGridSuggestion } from '@torvi/contracts';
import { useSizeGrid } from '../../api/analyses.ts';
import { usualPackSize } from '../../grid/gridScope.ts';
import { intelligenceHref, usualDays } from '../../tabs.ts';
import { AnalysisCell } from './AnalysisCell.tsx';

export function GridCell() {
  // The period chosen in the overview has no effect here, and the link passes no parameters to the
  // tab.
  return (
    <AnalysisCell
      title="Grade ideal"
      subtitle="Proporção de tamanhos para a próxima compra"
      to={intelligenceHref('grade')}
      cta="Abrir a grade"
      query={useSizeGrid({ days: usualDays.grade, packSize: usualPackSize })}
    >
      {({ suggestion }) =>
        suggestion ? (
          <Pack suggestion={suggestion} />
        ) : (
          <p className="text-pretty text-ink-2">
            A proporção aparece quando os produtos têm tamanhos cadastrados e vendas no período.
          </p>
        )
      }
    </AnalysisCell>
  );
}

function Pack({ suggestion: { lines, packSize, text } }: { suggestion: SizeGridSuggestion }) {
  // Sizes with no piece in the pack are left out of the sentence. Quantities of 1 for P, 2 for M
  // and 0 for G give "1 P, 2 M".
  const pack = lines.filter(({ qty }) => qty > 0).map(({ qty, value }) => `${qty} ${value}`);
  // The bar filters by percent instead of quantity, so a size whose share rounds to no piece still
  // has a segment. Segments grow from a basis of 0, which makes 50 percent twice as wide as 25,
  // apart from the minimum width that keeps labels readable.
  return (
    <>
      <div
        role="img"
        aria-label={text}
        className="mb-3 flex gap-0.5 overflow-clip rounded-lg font-semibold"
      >
        {lines
          .filter(({ percent }) => percent > 0)
          .map(({ value, percent }) => (
            <span
              key={value}
              style={{ flexGrow: percent }}
              className="grid h-9 min-w-7 basis-0 place-items-center bg-primary-soft-2 even:bg-primary-soft"
            >
              {value}
            </span>
          ))}
      </div>
      <p className="text-pretty text-ink-2">
        Num pacote de {packSize}: {pack.join(', ')}
      </p>
    </>
  );
}
