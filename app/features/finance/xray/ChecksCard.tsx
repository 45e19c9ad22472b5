/*
 * Splits the month's checks into problems and passed ones, and shows the two groups differently.
 * `isProblem` decides the group, so a check lands in exactly one of them. Problems become links
 * through `ProblemLink`, while the passed checks go to `RightChecks`, which keeps them folded
 * until the user asks for them. Without problems, a confirmation line takes the place of the
 * links.
 */
import { formatInteger, type XrayCheck } from '@torvi/contracts';
import { Badge, Card, CardHeader, cx, IconTile } from '@torvi/ui';
import { useId, useState } from 'react';
import { Link } from 'react-router';
import { useMoney } from '#core/money/useMoney.ts';
import CaretDown from '~icons/ph/caret-down-bold';
import CaretRight from '~icons/ph/caret-right-bold';
import CheckCircle from '~icons/ph/check-circle-fill';
import Info from '~icons/ph/info-fill';
import Warning from '~icons/ph/warning-fill';
import { checkTargetRoute } from '../shared/links.ts';
import { isProblem } from './isProblem.ts';

/** Lists problems that distort the month's figures, each with a link to the page where it can be solved. */
export function ChecksCard({ checks }: { checks: readonly XrayCheck[] }) {
  // Drives the subtitle as well as the choice between the list and the confirmation, so the two
  // can't contradict each other. The order of `checks` is kept.
  const problems = checks.filter(isProblem);
  // The exact complement of `problems`. With 8 checks and 2 problems, the fold button reads "(6)";
  // with no problems, both the confirmation and the button say 8.
  const right = checks.filter((check) => !isProblem(check));
  return (
    <Card>
      <CardHeader
        title="O que distorce seus números"
        subtitle={
          problems.length > 0
            ? 'Corrija para os números ficarem fiéis à loja.'
            : 'Conferimos o mês e está tudo certo.'
        }
        className="pb-3.5"
      />
      {problems.length > 0 ? (
        <ul className="divide-y divide-line border-t border-line">
          {problems.map((check) => (
            <li key={check.key}>
              <ProblemLink check={check} />
            </li>
          ))}
        </ul>
      ) : (
        <p className="flex items-center gap-2.5 border-t border-line px-4 py-3 text-label text-ink-2 sm:px-5">
          <CheckCircle aria-hidden="true" className="size-5 shrink-0 text-success" />
          Nenhum ponto de atenção nas {checks.length} verificações.
        </p>
      )}
      <RightChecks checks={right} />
    </Card>
  );
}

/**
 * The whole row is one link, so it holds just inline elements and no nested control.
 * `checkTargetRoute` turns the check's target into the address.
 */
function ProblemLink({ check }: { check: XrayCheck }) {
  const money = useMoney();
  // `amountCents` is optional in effect: zero or a missing value leaves out the "envolvidos" line.
  // The double negation in the markup matters, because React would print a bare 0.
  const { label, description, severity, count, amountCents, target } = check;
  // Any severity other than `warning` falls back to the info look. The tile, its icon and the
  // count badge all follow this one value.
  const tone = severity === 'warning' ? 'warning' : 'info';
  return (
    <Link
      to={checkTargetRoute(target)}
      className="flex items-start gap-3 px-4 py-2.5 -outline-offset-2 transition-colors duration-fast hover:bg-surface-2 sm:px-5"
    >
      <IconTile tone={tone} className="size-9 rounded-md [&_svg]:size-4.5">
        {tone === 'warning' ? <Warning /> : <Info />}
      </IconTile>
      <span className="min-w-0 grow">
        <span className="font-medium">
          {label}{' '}
          <Badge tone={tone} className="h-5 px-1.75 font-semibold tabular-nums">
            {formatInteger(count)}
          </Badge>
        </span>
        <span className="line-clamp-3 text-caption text-ink-3">{description}</span>
        {!!amountCents && (
          <span className="block text-caption font-semibold">{money(amountCents)} envolvidos</span>
        )}
      </span>
      <CaretRight aria-hidden="true" className="mt-1 size-3.5 shrink-0 text-ink-3" />
    </Link>
  );
}

/**
 * The list stays in the document while folded and is merely `hidden`, so the id in `aria-controls`
 * keeps pointing to an existing element.
 */
function RightChecks({ checks }: { checks: readonly XrayCheck[] }) {
  // Starts folded, and lives in this component: the choice is lost when the card is unmounted.
  const [isOpen, setIsOpen] = useState(false);
  // A generated id stays unique even if the card is rendered more than once on a page.
  const listId = useId();
  return (
    <>
      <button
        type="button"
        aria-expanded={isOpen}
        aria-controls={listId}
        onClick={() => setIsOpen(!isOpen)}
        className="flex min-h-11 w-full items-center justify-between gap-3 border-t border-line px-4 text-left text-label font-medium text-ink-2 -outline-offset-2 hover:bg-surface-2 sm:px-5"
      >
        {isOpen ? 'Esconder o que está certo' : `Ver o que está certo (${checks.length})`}
        <CaretDown
          aria-hidden="true"
          className={cx('size-4 shrink-0 motion-safe:transition-transform', isOpen && 'rotate-180')}
        />
      </button>
      <ul id={listId} hidden={!isOpen} className="px-4 pb-3 sm:px-5">
        {checks.map(({ key, label }) => (
          <li key={key} className="flex items-center gap-2.5 py-1.5 text-label">
            <CheckCircle aria-hidden="true" className="size-4.5 shrink-0 text-success" />
            <span className="min-w-0 grow">{label}</span>
            <span className="shrink-0 text-caption text-ink-3">nenhum caso</span>
          </li>
        ))}
      </ul>
    </>
  );
}
