import { formatDate, formatOrderNumber, type Order } from '@torvi/contracts';
import {
  BottomBar,
  BottomSpacer,
  Button,
  Card,
  CardBody,
  CardHeader,
  useIsDesktop,
} from '@torvi/ui';
import { useEffect, useEffectEvent, useState } from 'react';
import { useNow } from '#core/browser/useNow.ts';
import { paths } from '#core/navigation/paths.ts';
import { useBackTarget } from '#core/navigation/useBackTarget.ts';
import { useQueryParams } from '#core/navigation/useQueryParams.ts';
import { HeaderAction } from '#core/page/HeaderAction.tsx';
import { OverflowMenu } from '#core/page/OverflowMenu.tsx';
import { PageScaffold } from '#core/page/PageScaffold.tsx';
import { useMe } from '#core/session/AuthProvider.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import ArrowRight from '~icons/ph/arrow-right-bold';
import Receipt from '~icons/ph/receipt';
import ShareNetwork from '~icons/ph/share-network';
import { useChargeActions } from '../shared/charges/useChargeActions.tsx';
import { orderKindLabel } from '../shared/orderFacts.ts';
import { CustomerCard } from './customer/CustomerCard.tsx';
import { DeliveryCard } from './delivery/DeliveryCard.tsx';
import { OrderTimeline } from './history/OrderTimeline.tsx';
import { ItemsCard } from './items/ItemsCard.tsx';
import { PaymentsCard } from './money/PaymentsCard.tsx';
import type { Step, StepButton } from './nextStep.ts';
import { type OrderSheet, OrderSheets } from './OrderSheets.tsx';
import { type OrderPermissions, orderPermissions } from './orderPermissions.ts';
import { originLine } from './summary/originLine.ts';
import { SummaryCard } from './summary/SummaryCard.tsx';
import { useOrderActions } from './useOrderActions.ts';

/** Shows an order with everything that can be done with it, from confirmation to completion. */
export function OrderView({ order }: { order: Order }) {
  const isDesktop = useIsDesktop();
  const { timezone } = useMe().company;
  const now = useNow();
  const permissions = useOrderPermissions(order);
  const charges = useChargeActions();
  const [sheet, setSheet] = useState<OrderSheet | null>(null);
  const { act, isBusy, menu, steps } = useOrderActions(order, permissions, charges, setSheet);
  useSheetFromUrl(permissions, setSheet);

  const isOver = order.status === 'completed' || order.status === 'canceled';
  const back = useBackTarget(isOver ? paths.salesHistory : paths.orders);
  const { primary, secondary } = steps;
  const buttons = primary && (
    <>
      {isDesktop && (
        <StepAction isMain button={primary} order={order} busy={isBusy(primary.step)} onAct={act} />
      )}
      {secondary && (isDesktop || secondary.step.does !== 'message') && (
        <StepAction button={secondary} order={order} busy={false} onAct={act} />
      )}
      {!isDesktop && (
        <StepAction isMain button={primary} order={order} busy={isBusy(primary.step)} onAct={act} />
      )}
    </>
  );

  const summary = (
    <SummaryCard order={order} permissions={permissions} now={now} actions={isDesktop && buttons} />
  );
  const items = (
    <ItemsCard
      order={order}
      due={permissions.due}
      onAgreeFreight={permissions.mayAgreeFreight ? () => setSheet('freight') : undefined}
    />
  );
  const payments = (
    <PaymentsCard
      order={order}
      now={now}
      mayPay={permissions.mayPay}
      onPay={() => setSheet('pay')}
      actions={charges}
    />
  );
  const customer = (
    <CustomerCard
      order={order}
      onLink={permissions.mayLink ? () => setSheet('customer') : undefined}
      onMessage={() => act({ does: 'message' })}
    />
  );
  const isDelivered = order.deliveryType !== 'none' || order.deliveryNotes || order.scheduledFor;
  const delivery = isDelivered && <DeliveryCard order={order} canManage={permissions.mayDeliver} />;

  return (
    <PageScaffold
      title={`${orderKindLabel(order)} ${formatOrderNumber(order.number)}`}
      subtitle={!isDesktop && originLine(order, timezone)}
      back={back}
      width="xl"
      className="max-lg:p-3"
      actions={
        <>
          {isDesktop && (
            <>
              <HeaderAction
                showLabel
                quiet
                label="Recibo"
                icon={<Receipt />}
                onClick={() => act({ does: 'receipt' })}
              />
              <HeaderAction
                showLabel
                quiet
                label="Compartilhar"
                icon={<ShareNetwork />}
                onClick={() => act({ does: 'share' })}
              />
            </>
          )}
          <OverflowMenu items={menu} />
        </>
      }
    >
      {isDesktop ? (
        <div className="grid grid-cols-[minmax(0,1fr)_clamp(20rem,28vw,23.75rem)] items-start gap-5">
          <div className="grid grid-cols-1 gap-5">
            {summary}
            {items}
            {payments}
          </div>
          <div className="grid grid-cols-1 gap-5">
            {customer}
            {delivery}
            <Notes order={order} />
            <History order={order} />
          </div>
        </div>
      ) : (
        <div className="grid grid-cols-1 gap-3">
          {summary}
          {customer}
          {items}
          {payments}
          {delivery}
          <Notes order={order} />
          <History order={order} />
        </div>
      )}
      {!isDesktop && buttons && (
        <>
          <BottomSpacer />
          <BottomBar>{buttons}</BottomBar>
        </>
      )}
      <OrderSheets order={order} sheet={sheet} onChange={setSheet} />
      {charges.element}
    </PageScaffold>
  );
}

function Notes({ order: { notes } }: { order: Order }) {
  if (!notes) return null;
  return (
    <Card>
      <CardHeader title="Observações" />
      <CardBody className="pt-2 text-ink-2 whitespace-pre-line wrap-anywhere sm:pt-2">
        {notes}
      </CardBody>
    </Card>
  );
}

function History({ order }: { order: Order }) {
  const { timezone } = useMe().company;
  const { isConditional, conditionalDueAt } = order;
  return (
    <Card>
      <CardHeader
        title="Histórico"
        subtitle={
          isConditional &&
          conditionalDueAt &&
          `Prazo de devolução: ${formatDate(conditionalDueAt, timezone)}`
        }
      />
      <CardBody className="pt-3 sm:pt-3">
        <OrderTimeline order={order} timeZone={timezone} />
      </CardBody>
    </Card>
  );
}

interface StepActionProps {
  button: StepButton;
  order: Order;
  busy: boolean;
  onAct: (step: Step) => void;
  isMain?: boolean;
}

function StepAction({ button: { label, step }, order, busy, onAct, isMain }: StepActionProps) {
  // A canceled order has no next step, so none of its buttons is highlighted.
  const isQuiet = !isMain || order.status === 'canceled';
  return (
    <Button
      // The key creates a new button for each step. Otherwise a focused button would turn into the next step, and
      // pressing Enter twice would run both.
      key={label}
      size="lg"
      variant={isQuiet ? 'outline' : 'primary'}
      loading={busy}
      rightIcon={step.does === 'advance' && <ArrowRight aria-hidden="true" />}
      onClick={() => onAct(step)}
      className={
        // If both buttons need more room than a phone has, the one beside the main button becomes narrower first.
        isMain
          ? 'max-lg:min-w-0 max-lg:grow max-lg:px-3'
          : 'max-lg:w-2/5 max-lg:min-w-fit max-lg:shrink-100 max-lg:px-3'
      }
    >
      {label}
    </Button>
  );
}

/**
 * Opens the sheet that the URL asks for in `acao`, as links on the board do. Users without permission don't get the
 * sheet.
 */
function useSheetFromUrl(permissions: OrderPermissions, open: (sheet: OrderSheet) => void) {
  const [params, change] = useQueryParams();
  const wanted = params.get('acao');
  const follow = useEffectEvent((action: string) => {
    if (action === 'receber' && permissions.mayPay) open('complete');
    if (action === 'frete' && permissions.mayAgreeFreight) open('freight');
    if (action === 'fechar' && permissions.mayClose) open('conditional');
    change({ acao: null });
  });
  useEffect(() => {
    if (wanted !== null) follow(wanted);
  }, [wanted]);
}

function useOrderPermissions(order: Order): OrderPermissions {
  return orderPermissions(order, {
    managesOrders: usePermission('orders.manage'),
    sells: usePermission('sales.create'),
    cancels: usePermission('sales.cancel'),
    asksProviders: usePermission(['payments.manage', 'orders.manage'], 'any'),
  });
}
