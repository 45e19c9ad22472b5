import { type CashSession, formatDate, formatDateTime, joined } from '@torvi/contracts';
import { Badge, Card, CardBody, CardHeader, Skeleton } from '@torvi/ui';
import type { ReactNode } from 'react';
import { useNavigate } from 'react-router';
import { useMoney } from '#core/money/useMoney.ts';
import { paths } from '#core/navigation/paths.ts';
import { useRecordId } from '#core/navigation/useRecordId.ts';
import { HeaderAction } from '#core/page/HeaderAction.tsx';
import { PageScaffold } from '#core/page/PageScaffold.tsx';
import { PrivacyAction } from '#core/page/PrivacyAction.tsx';
import { RecordPage } from '#core/page/RecordPage.tsx';
import { useMe } from '#core/session/AuthProvider.tsx';
import Printer from '~icons/ph/printer';
import { useCashSession } from '../../api/cash.ts';
import { CashBeforeOpening } from '../parts/CashBeforeOpening.tsx';
import { CashMovementList } from '../parts/CashMovementList.tsx';
import { closingDifferenceText, differenceClass, differenceText } from '../parts/differenceText.ts';
import { ExpectedCashBreakdown } from '../parts/ExpectedCashBreakdown.tsx';
import { SalesByMethodList } from '../parts/SalesByMethodList.tsx';
import { formatSessionDuration } from './formatSessionDuration.ts';

export function CashSessionPage() {
  return (
    <RecordPage
      record={useCashSession(useRecordId())}
      title="Caixa"
      back={paths.cashRegister}
      width="lg"
      skeleton={
        <div role="status" aria-label="Carregando o caixa" className="grid gap-4">
          <Skeleton className="h-52 rounded-3xl" />
          <Skeleton className="h-72 rounded-2xl" />
        </div>
      }
      missing={{
        title: 'Caixa não encontrado',
        description: 'Ele pode ter sido removido ou o link está incorreto.',
      }}
      failed="Não foi possível carregar o caixa"
    >
      {(session) => <SessionView session={session} />}
    </RecordPage>
  );
}

function SessionView({ session }: { session: CashSession }) {
  const navigate = useNavigate();
  const tz = useMe().company.timezone;
  const { id, status, openedAt, totals, movements } = session;
  return (
    <PageScaffold
      title={`Caixa de ${formatDate(openedAt, tz)}`}
      subtitle={status === 'open' ? 'Aberto' : 'Fechado'}
      back={paths.cashRegister}
      className="grid grid-cols-1 gap-4"
      actions={
        <>
          <PrivacyAction />
          <HeaderAction
            showLabel
            icon={<Printer />}
            label="Imprimir"
            onClick={() => navigate(paths.cashSessionPrint(id))}
          />
        </>
      }
    >
      <Card>
        <Outcome session={session} />
        <Facts session={session} tz={tz} />
      </Card>
      <div className="grid grid-cols-1 items-start gap-4 md:grid-cols-2">
        <Card>
          <CardHeader title="Dinheiro na gaveta" />
          <CardBody className="pt-2.5">
            <ExpectedCashBreakdown totals={totals} />
            <CashBeforeOpening session={session} />
          </CardBody>
        </Card>
        <Card>
          <CardHeader title="Vendas por forma de pagamento" />
          <CardBody className="pt-2.5">
            <SalesByMethodList totals={totals} />
          </CardBody>
        </Card>
      </div>
      <Card>
        <CardHeader title="Sangrias e suprimentos" className="pb-3" />
        <CashMovementList movements={movements} tz={tz} />
      </Card>
    </PageScaffold>
  );
}

/** Shows the difference first, then expected and counted cash. Dark like the panel of an open session. */
function Outcome({ session }: { session: CashSession }) {
  const money = useMoney();
  const { status, expectedCashCents, countedCashCents, differenceCents, totals } = session;
  const closingDifference = closingDifferenceText(session, money);
  return (
    <div data-theme="dark" className="bg-dark-in-card px-4 py-4.5 text-ink sm:px-5">
      <dl className="grid grid-cols-2 items-end gap-x-4 gap-y-3 sm:grid-cols-3">
        <div className="min-w-0 max-sm:col-span-2">
          <dt className="text-label text-ink-2">Diferença</dt>
          <dd className="font-figures text-figure-stat font-semibold wrap-anywhere tabular-nums sm:text-figure-kpi">
            {status === 'open' ? (
              <Badge tone="info">Caixa ainda aberto</Badge>
            ) : differenceCents === null ? (
              'Sem contagem'
            ) : (
              <span className={differenceClass(differenceCents)}>
                {differenceText(differenceCents, money)}
              </span>
            )}
          </dd>
        </div>
        <Figure label="Esperado">{money(expectedCashCents ?? totals.expectedCashCents)}</Figure>
        <Figure label="Contado">
          {countedCashCents === null ? 'Sem contagem' : money(countedCashCents)}
        </Figure>
      </dl>
      {closingDifference && <p className="mt-3 text-label text-ink-2">{closingDifference}</p>}
    </div>
  );
}

const Figure = ({ label, children }: { label: string; children: ReactNode }) => (
  <div className="min-w-0">
    <dt className="text-label text-ink-2">{label}</dt>
    <dd className="font-figures text-figure-md font-semibold whitespace-nowrap tabular-nums sm:text-figure-lg">
      {children}
    </dd>
  </div>
);

function Facts({ session, tz }: { session: CashSession; tz: string }) {
  const { openedAt, openedByName, closedAt, closedByName, notes } = session;
  const by = (instant: string, name: string | null) =>
    joined(' · ', [formatDateTime(instant, tz), name]);
  return (
    <dl className="grid grid-cols-1 gap-x-4 gap-y-3 px-4 py-4 text-label sm:grid-cols-3 sm:px-5">
      <Fact label="Aberto">{by(openedAt, openedByName)}</Fact>
      <Fact label="Fechado">{closedAt ? by(closedAt, closedByName) : 'Ainda aberto'}</Fact>
      <Fact label="Duração">{formatSessionDuration(openedAt, closedAt)}</Fact>
      {notes && (
        <Fact label="Observações" className="whitespace-pre-line sm:col-span-3">
          {notes}
        </Fact>
      )}
    </dl>
  );
}

interface FactProps {
  label: string;
  className?: string;
  children: string;
}

const Fact = ({ label, className, children }: FactProps) => (
  <div className={className}>
    <dt className="text-caption text-ink-3">{label}</dt>
    <dd className="font-medium wrap-anywhere">{children}</dd>
  </div>
);
