/*
 * Renders one AI recommendation as a list item with its place, text, badges and a link to the page
 * where the user can act on it. The numeric priority and the area are looked up in tables, and
 * whatever has no entry leaves out its badge or link without affecting the text. Title and action
 * pass through the amount mask here, while the reason is handed to FindingText.
 */
import { type AiRecommendation, entryOf, recommendationAreaLabels } from '@torvi/contracts';
import { Badge, type BadgeTone } from '@torvi/ui';
import { useMaskAmounts } from '#core/money/useMaskAmounts.ts';
import { paths } from '#core/navigation/paths.ts';
import { TextLink } from '#core/navigation/TextLink.tsx';
import { FindingText } from '../shared/FindingText.tsx';
import { intelligenceHref } from '../tabs.ts';

/**
 * The keys are strings, so the priority has to be converted before the lookup. The index type is a
 * plain string because the value comes from the AI and may lie outside 1 to 3.
 */
const priorities: Readonly<Record<string, { label: string; tone: BadgeTone }>> = {
  1: { label: 'Urgente', tone: 'danger-solid' },
  2: { label: 'Importante', tone: 'warning-solid' },
  3: { label: 'Melhoria', tone: 'neutral' },
};

/** Page that a recommendation links to, by its area. */
const places: Readonly<Record<string, { to: string; label: string }>> = {
  estoque: { to: intelligenceHref('estoque'), label: 'Ver estoque' },
  compras: { to: intelligenceHref('estoque', { filtro: 'repor' }), label: 'Ver o que repor' },
  vendas: { to: intelligenceHref('matriz'), label: 'Abrir a matriz' },
  precos: { to: intelligenceHref('ranking'), label: 'Ver margens' },
  vitrine: { to: paths.catalog, label: 'Abrir o catálogo' },
  financeiro: { to: paths.finance, label: 'Abrir finanças' },
};

interface RecommendationProps {
  /**
   * The reason may be empty, and its paragraph is then omitted. Title and action are always
   * rendered.
   */
  recommendation: AiRecommendation;
  /** Position in the list, starting at 1. */
  place: number;
}

/**
 * Shows a recommendation and the reason for it. Priorities and areas that this version of the app doesn't know are left
 * out.
 */
export function Recommendation({ recommendation, place }: RecommendationProps) {
  // For example, priority 1 with area compras gives the badge Urgente and a link to the stock tab
  // filtered by repor. Priority 4 would give no urgency badge, but the area's label and link would
  // remain.
  const { title, why, action, priority, area } = recommendation;
  // Every text with possible amounts must go through this function, or hidden values would show in
  // the recommendation.
  const shown = useMaskAmounts();
  const urgency = entryOf(priorities, String(priority));
  // The label and the link come from separate tables, so a new area needs an entry in both. With
  // an entry in just one of them, the other part is missing.
  const areaLabel = entryOf(recommendationAreaLabels, area);
  const link = entryOf(places, area);
  return (
    <li className="grid grid-cols-[auto_minmax(0,1fr)] gap-x-3.5 px-4 py-3.5 text-label sm:px-5 sm:grid-cols-[auto_minmax(0,1fr)_auto]">
      <span
        aria-hidden="true"
        className="grid size-7 place-items-center rounded-full bg-ink font-semibold text-bg tabular-nums"
      >
        {place}
      </span>
      <div className="grid gap-0.5 text-pretty text-ink-2 [&_b]:font-semibold [&_b]:text-ink">
        <h4 className="font-semibold text-ink text-title">{shown(title)}</h4>
        {why && (
          <p>
            <b>Por quê:</b> <FindingText quiet text={why} />
          </p>
        )}
        <p>
          <b>O que fazer:</b> {shown(action)}
        </p>
      </div>
      <div className="flex flex-col items-start justify-between gap-2 max-sm:col-start-2 max-sm:mt-2.5 sm:items-end">
        <div className="flex flex-wrap gap-1.5">
          {urgency && <Badge tone={urgency.tone}>{urgency.label}</Badge>}
          {areaLabel && <Badge>{areaLabel}</Badge>}
        </div>
        {link && (
          <TextLink to={link.to} arrow className="text-label">
            {link.label}
          </TextLink>
        )}
      </div>
    </li>
  );
}
