import {
  type CashMovementType,
  type CashSession,
  countLabel,
  formatDate,
  formatMoney,
  formatRelativeTime,
  formatTime,
} from '@torvi/contracts';
import { Badge, Button, Card, CardBody, CardHeader } from '@torvi/ui';
import { useNow } from '#core/browser/useNow.ts';
import { fitAmount } from '#core/money/fitAmount.ts';
import { usePermission } from '#core/session/usePermission.ts';
import Lock from '~icons/ph/lock-simple-bold';
import LockOpen from '~icons/ph/lock-simple-open-bold';
import MinusCircle from '~icons/ph/minus-circle';
import PlusCircle from '~icons/ph/plus-circle';
import { Amount } from '../shared/Amount.tsx';
import { CashBeforeOpening } from './parts/CashBeforeOpening.tsx';
import { CashMovementList } from './parts/CashMovementList.tsx';
import { ExpectedCashBreakdown } from './parts/ExpectedCashBreakdown.tsx';
import { SalesByMethodList } from './parts/SalesByMethodList.tsx';

export type CashTask = CashMovementType | 'close';

interface CurrentSessionPanelProps {
  session: CashSession;
  /** Time zone of the store. */
  tz: string;
  onStart: (task: CashTask) => void;
}

/** Shows the cash expected in the drawer, how it was calculated, and buttons for movements and closing. */
export function CurrentSessionPanel({ session, tz, onStart }: CurrentSessionPanelProps) {
  const { totals, movements } = session;
  const canOperate = usePermission('cash.operate');
  return (
    <div className="grid grid-cols-1 gap-3 lg:gap-4">
      <section
        data-theme="dark"
        className="bg-dark text-ink max-lg:rounded-b-3xl lg:ink-glow lg:grid lg:grid-cols-[minmax(0,1fr)_minmax(0,1.1fr)] lg:rounded-3xl"
      >
        <ExpectedCash session={session} tz={tz} />
        <section
          aria-label="Cálculo do dinheiro esperado"
          className="max-lg:mx-4 max-lg:border-t max-lg:pt-3.5 max-lg:pb-4 lg:border-l lg:px-6 lg:py-5 border-dark-line"
        >
          <h2 className="mb-1.5 text-label font-semibold">Como chegamos a esse valor</h2>
          <ExpectedCashBreakdown totals={totals} />
          <CashBeforeOpening session={session} />
        </section>
      </section>
      {canOperate && <TaskButtons onStart={onStart} />}
      <div className="grid grid-cols-1 items-start gap-3 max-lg:px-4 md:grid-cols-2 lg:gap-4">
        <Card>
          <CardHeader
            title="Vendas por forma de pagamento"
            subtitle="Tudo o que foi vendido desde a abertura"
          />
          <CardBody className="pt-2.5">
            <SalesByMethodList totals={totals} />
          </CardBody>
        </Card>
        <Card>
          <CardHeader
            title="Sangrias e suprimentos"
            subtitle="Retiradas e reforços de dinheiro neste caixa"
            className="pb-3"
          />
          <CashMovementList movements={movements} tz={tz} />
        </Card>
      </div>
    </div>
  );
}

function ExpectedCash({ session, tz }: Pick<CurrentSessionPanelProps, 'session' | 'tz'>) {
  const { openedAt, openedByName, totals } = session;
  const now = useNow();
  const since = `${formatDate(openedAt, tz)} às ${formatTime(openedAt, tz)}`;
  const { salesCount, expectedCashCents } = totals;
  return (
    <div className="flex flex-col items-start px-4 pt-1.5 pb-4 lg:px-6 lg:py-5">
      <Badge tone="accent">
        <LockOpen aria-hidden="true" />
        Caixa aberto
      </Badge>
      <p className="mt-2.5 text-caption text-ink-2">
        por {openedByName ?? 'equipe'} · {since}{' '}
        <span className="whitespace-nowrap">({formatRelativeTime(openedAt, now, tz)})</span>
      </p>
      <p className="mt-auto pt-3 font-medium lg:pt-5">Dinheiro esperado na gaveta</p>
      <p className="@container self-stretch font-figures text-figure-hero font-semibold">
        <span style={fitAmount(formatMoney(expectedCashCents))}>
          <Amount cents={expectedCashCents} from={expectedCashCents} />
        </span>
      </p>
      <p className="text-caption text-ink-2">
        {countLabel(salesCount, 'venda', 'vendas')} neste caixa · atualiza sozinho
      </p>
    </div>
  );
}

function TaskButtons({ onStart }: Pick<CurrentSessionPanelProps, 'onStart'>) {
  const look = {
    size: 'lg',
    className: 'max-sm:px-2 max-sm:text-body max-sm:[&_svg]:hidden',
  } as const;
  return (
    <div className="flex flex-wrap gap-2 max-lg:px-4 *:grow sm:*:basis-0">
      <Button
        {...look}
        variant="outline"
        leftIcon={<MinusCircle />}
        onClick={() => onStart('withdrawal')}
      >
        Sangria
      </Button>
      <Button
        {...look}
        variant="outline"
        leftIcon={<PlusCircle />}
        onClick={() => onStart('deposit')}
      >
        Suprimento
      </Button>
      <Button {...look} variant="dark" leftIcon={<Lock />} onClick={() => onStart('close')}>
        Fechar caixa
      </Button>
    </div>
  );
}
