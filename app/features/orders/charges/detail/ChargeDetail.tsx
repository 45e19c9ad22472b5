import {
  type Charge,
  formatDateTime,
  formatOrderNumber,
  orderStatusMeta,
  paymentStatusMeta,
} from '@torvi/contracts';
import { cx, IconButton, Timeline } from '@torvi/ui';
import type { ReactNode } from 'react';
import { useCopyWithToast } from '#core/browser/useCopyWithToast.ts';
import { Money } from '#core/money/Money.tsx';
import { useMoney } from '#core/money/useMoney.ts';
import { paths } from '#core/navigation/paths.ts';
import { TextLink } from '#core/navigation/TextLink.tsx';
import { useMe } from '#core/session/AuthProvider.tsx';
import Copy from '~icons/ph/copy';
import { ChargeAlert } from '../../shared/charges/ChargeAlert.tsx';
import { ChargeMethodIcon } from '../../shared/charges/ChargeMethodIcon.tsx';
import { ChargeStatusBadge } from '../../shared/charges/ChargeStatusBadge.tsx';
import { chargeLabel, displayedChargeCents } from '../../shared/charges/chargeTexts.ts';
import { chargeEvents } from './chargeEvents.ts';

export function ChargeDetail({ charge }: { charge: Charge }) {
  const { timezone } = useMe().company;
  const money = useMoney();
  const isTest = charge.environment === 'sandbox' || charge.simulated;
  return (
    <div className="grid grid-cols-1 gap-5">
      <div className="flex items-start gap-3">
        <ChargeMethodIcon method={charge.method} />
        <div className="min-w-0 grow">
          <p className="font-semibold">{chargeLabel(charge)}</p>
          <p className="text-caption text-ink-2">
            {isTest ? 'Conta de teste, sem dinheiro real' : 'Conta de produção'}
          </p>
        </div>
        <div className="grid shrink-0 justify-items-end gap-1">
          <Money cents={displayedChargeCents(charge)} size="xl" />
          <ChargeStatusBadge status={charge.status} />
        </div>
      </div>
      <ChargeAlert charge={charge} />
      <ChargeFacts charge={charge} />
      <section aria-labelledby="charge-events" className="grid grid-cols-1 gap-3">
        <h3 id="charge-events" className="font-semibold">
          Linha do tempo
        </h3>
        <Timeline
          items={chargeEvents(charge, money).map(({ title, text, at, tone }) => ({
            id: title,
            title,
            description: text,
            time: at ? formatDateTime(at, timezone) : undefined,
            tone,
          }))}
        />
      </section>
    </div>
  );
}

function ChargeFacts({ charge }: { charge: Charge }) {
  const money = useMoney();
  const { copyText } = useCopyWithToast();
  const { order, orderId, feeCents, netCents, providerChargeId } = charge;
  return (
    <dl className="grid grid-cols-2 gap-x-4 gap-y-3 rounded-2xl bg-surface-2 p-4 sm:grid-cols-3">
      <DetailField label="Pedido">
        <TextLink to={paths.order(orderId)}>
          {formatOrderNumber(order?.number ?? charge.orderNumber)}
        </TextLink>
      </DetailField>
      <DetailField label="Cliente">{order?.customerName ?? 'Não informado'}</DetailField>
      {order && (
        <DetailField label="Situação do pedido">
          {orderStatusMeta[order.status].short} ·{' '}
          {paymentStatusMeta[order.paymentStatus].label.toLowerCase()}
        </DetailField>
      )}
      <DetailField label="Valor">{money(charge.amountCents)}</DetailField>
      <DetailField label="Taxa do provedor">
        {feeCents === null ? 'Ainda não informada' : money(feeCents)}
      </DetailField>
      <DetailField label="Líquido">
        {netCents === null ? 'Ainda não informado' : money(netCents)}
      </DetailField>
      {providerChargeId && (
        <DetailField label="Código no provedor" wide>
          <span className="flex items-center gap-1">
            <span className="cut font-mono text-label">{providerChargeId}</span>
            <IconButton
              aria-label="Copiar código no provedor"
              className="-my-2"
              onClick={() => copyText(providerChargeId, 'Código copiado.')}
            >
              <Copy />
            </IconButton>
          </span>
        </DetailField>
      )}
    </dl>
  );
}

interface DetailFieldProps {
  label: string;
  wide?: boolean;
  children: ReactNode;
}

function DetailField({ label, wide, children }: DetailFieldProps) {
  return (
    <div className={cx('min-w-0', wide && 'col-span-full')}>
      <dt className="text-caption text-ink-2">{label}</dt>
      <dd className="wrap-anywhere">{children}</dd>
    </div>
  );
}
