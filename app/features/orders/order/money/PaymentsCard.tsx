import { type Charge, type Order, type OrderPayment, paymentName } from '@torvi/contracts';
import { Badge, Button, Card, CardBody, CardHeader, cx, IconTile } from '@torvi/ui';
import { useCopyWithToast } from '#core/browser/useCopyWithToast.ts';
import { paymentMethodIcons } from '#core/money/icons.ts';
import { Money } from '#core/money/Money.tsx';
import { useMoney } from '#core/money/useMoney.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import { isClosedWithoutPayment } from '../../shared/chargeStatus.ts';
import { ChargeAlert } from '../../shared/charges/ChargeAlert.tsx';
import { ChargeMethodIcon } from '../../shared/charges/ChargeMethodIcon.tsx';
import { ChargeStatusBadge } from '../../shared/charges/ChargeStatusBadge.tsx';
import {
  chargeLabel,
  chargeStatusLine,
  displayedChargeCents,
} from '../../shared/charges/chargeTexts.ts';
import type { ChargeActions } from '../../shared/charges/useChargeActions.tsx';
import { shortDateTime } from '../../shared/dayLabels.ts';
import { isOnlinePaymentRequested } from '../../shared/orderFacts.ts';

interface PaymentsCardProps {
  order: Order;
  now: number;
  mayPay: boolean;
  onPay: () => void;
  actions: ChargeActions;
}

export function PaymentsCard({ order, now, mayPay, onPay, actions }: PaymentsCardProps) {
  const { charges, payments, payOnline } = order;
  const isRequested = isOnlinePaymentRequested(order);
  const showsCharges = charges.length > 0 || isRequested;
  if (!showsCharges && payments.length === 0 && !mayPay) return null;

  return (
    <Card>
      <CardHeader
        title="Pagamento"
        subtitle={payOnline && 'A cliente escolheu pagar pelo site.'}
        action={
          mayPay && (
            <Button variant="soft" size="sm" onClick={onPay}>
              Registrar pagamento
            </Button>
          )
        }
      />
      <CardBody className="grid grid-cols-1 gap-5 pt-3 sm:pt-3">
        {showsCharges && (
          <section aria-label="Cobranças pelo site" className="grid grid-cols-1 gap-1">
            <div className="flex flex-wrap items-center justify-between gap-2">
              <h3 className="text-label font-medium text-ink-2">Cobranças pelo site</h3>
              {isRequested && <CopyPaymentLink order={order} />}
            </div>
            {charges.length === 0 && (
              <p className="text-label text-ink-2">
                A cobrança ainda não foi gerada. Envie o link do pedido para a cliente pagar.
              </p>
            )}
            <ul className="divide-y divide-line">
              {charges.toReversed().map((charge) => (
                <ChargeRow
                  key={charge.id}
                  charge={{ ...charge, order }}
                  now={now}
                  actions={actions}
                />
              ))}
            </ul>
          </section>
        )}
        <section aria-label="Recebimentos registrados" className="grid grid-cols-1 gap-1">
          {showsCharges && <h3 className="text-label font-medium text-ink-2">Recebimentos</h3>}
          {payments.length === 0 && (
            <p className="text-label text-ink-2">
              {`Nenhum pagamento ${payOnline ? 'confirmado' : 'registrado'} ainda.`}
            </p>
          )}
          <ul className="divide-y divide-line">
            {payments.map((payment) => (
              <PaymentRow key={payment.id} payment={payment} now={now} />
            ))}
          </ul>
        </section>
      </CardBody>
    </Card>
  );
}

function CopyPaymentLink({ order }: { order: Order }) {
  const { copyText } = useCopyWithToast();
  const copy = () =>
    copyText(
      order.publicUrl,
      'Link copiado. A cliente paga pela página do pedido.',
      'Não foi possível copiar o link.',
    );
  return (
    <Button variant="link" onClick={copy}>
      Copiar link de pagamento
    </Button>
  );
}

interface ChargeRowProps {
  charge: Charge;
  now: number;
  actions: ChargeActions;
}

function ChargeRow({ charge, now, actions }: ChargeRowProps) {
  const { timezone } = useMe().company;
  const money = useMoney();
  const mayRefund = usePermission('payments.manage') && charge.canRefund;
  const mayAsk = usePermission(['payments.manage', 'orders.manage'], 'any');
  const isOver = isClosedWithoutPayment(charge.status);
  const name = `${chargeLabel(charge)}, ${money(displayedChargeCents(charge))}`;
  return (
    <li className="grid grid-cols-1 gap-2 py-3 last:pb-0">
      <div className="flex items-start gap-3">
        <ChargeMethodIcon method={charge.method} />
        <div className={cx('min-w-0 grow', isOver && 'text-ink-3')}>
          <p className="flex flex-wrap items-center gap-x-2 font-medium">
            {chargeLabel(charge)}
            {(charge.environment === 'sandbox' || charge.simulated) && (
              <Badge tone="outline">Teste</Badge>
            )}
          </p>
          <p className="text-caption text-ink-3">
            {chargeStatusLine(charge, timezone, now, money)}
          </p>
        </div>
        <div className="grid shrink-0 justify-items-end gap-1">
          <Money cents={displayedChargeCents(charge)} className={cx(isOver && 'text-ink-3')} />
          <ChargeStatusBadge status={charge.status} />
        </div>
      </div>
      <ChargeAlert charge={charge} />
      {((mayAsk && !isOver) || mayRefund) && (
        <div className="flex gap-2 pl-13">
          {mayAsk && !isOver && (
            <Button
              variant="outline"
              size="sm"
              aria-label={`Atualizar status, ${name}`}
              loading={actions.refreshingId === charge.id}
              onClick={() => actions.refresh(charge.id)}
            >
              Atualizar status
            </Button>
          )}
          {mayRefund && (
            <Button
              variant="ghost"
              size="sm"
              aria-label={`Reembolsar, ${name}`}
              className="text-danger"
              disabled={actions.isRefunding}
              onClick={() => actions.askRefund(charge)}
            >
              Reembolsar
            </Button>
          )}
        </div>
      )}
    </li>
  );
}

function PaymentRow({ payment, now }: { payment: OrderPayment; now: number }) {
  const { timezone } = useMe().company;
  const money = useMoney();
  const { method, installments, amountCents, receivedCents, changeCents, paidAt } = payment;
  const { keptCents = 0 } = payment;
  const isReversed = payment.canceledAt !== null;
  const Icon = paymentMethodIcons[method];
  const change =
    receivedCents !== null && changeCents > 0
      ? ` · recebido ${money(receivedCents)}, troco ${money(changeCents)}`
      : '';
  return (
    <li className="flex items-center gap-3 py-3 first:pt-1 last:pb-0">
      <IconTile tone="neutral" className="size-10">
        <Icon aria-hidden="true" />
      </IconTile>
      <div className="min-w-0 grow">
        <p className="flex flex-wrap items-center gap-x-2 font-medium">
          <span className={cx(isReversed && 'text-ink-3 line-through')}>
            {paymentName(payment)}
            {installments > 1 && ` · ${installments}x`}
          </span>
          {isReversed && <Badge>Estornado</Badge>}
        </p>
        <p className="text-caption text-ink-3">
          {shortDateTime(paidAt, timezone, now) + change}
          {keptCents > 0 && ` · voltaram ${money(amountCents - keptCents)}`}
        </p>
      </div>
      <Money cents={amountCents} className={cx(isReversed && 'text-ink-3 line-through')} />
    </li>
  );
}
