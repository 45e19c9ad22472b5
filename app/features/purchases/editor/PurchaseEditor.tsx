import { goodsLabel, type Purchase, type PurchaseReceiveResult } from '@torvi/contracts';
import { BottomBar, BottomSpacer, cx, PriceTag, useIsDesktop, useMediaQuery } from '@torvi/ui';
import { useState } from 'react';
import { useNavigate } from 'react-router';
import { useScrollToHash } from '#core/browser/useScrollToHash.ts';
import { useUnsavedWork } from '#core/form/useUnsavedWork.ts';
import { paths } from '#core/navigation/paths.ts';
import { useBackTarget } from '#core/navigation/useBackTarget.ts';
import { PageScaffold } from '#core/page/PageScaffold.tsx';
import { useMe } from '#core/session/AuthProvider.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import { purchaseTitle } from '#core/stock/texts.ts';
import { PurchaseItemsCard } from '../items/PurchaseItemsCard.tsx';
import { SupplierPaymentCard } from '../payment/SupplierPaymentCard.tsx';
import { PurchasePricesCard } from '../prices/PurchasePricesCard.tsx';
import { checkDraftInstallments } from '../shared/installments.ts';
import { purchaseLineIssue } from '../shared/lineIssue.ts';
import type { PurchaseDraftLine } from '../shared/purchaseDraft.ts';
import { EditorButton } from './EditorButton.tsx';
import { type EditorSheet, EditorSheets } from './EditorSheets.tsx';
import { type EditorAction, type OfferedAction, offeredActions } from './offeredActions.ts';
import { PurchaseAttention, PurchaseBanner } from './PurchaseBanner.tsx';
import { Payables, StockEntries } from './PurchaseHistory.tsx';
import { PurchaseMenu } from './PurchaseMenu.tsx';
import { PurchaseNotes } from './PurchaseNotes.tsx';
import { PurchaseSummaryCard } from './PurchaseSummaryCard.tsx';
import { SupplierFacts, SupplierSection } from './SupplierSection.tsx';
import { usePriceHighlight } from './usePriceHighlight.ts';
import { usePurchaseActions } from './usePurchaseActions.ts';
import { usePurchaseDraft } from './usePurchaseDraft.ts';

/** Shows a purchase and lets the user edit it. Without `purchase`, the user creates a new one. */
export function PurchaseEditor({ purchase }: { purchase?: Purchase | undefined }) {
  'use memo';
  const { timezone } = useMe().company;
  const setsPrices = usePermission(['purchases.manage', 'products.manage', 'products.view_cost']);
  const navigate = useNavigate();
  const back = useBackTarget(paths.purchases);
  const isDesktop = useIsDesktop();
  /** True: the summary fits beside the invoice. */
  const isWide = useMediaQuery('(min-width: 80rem)');
  const [sheet, setSheet] = useState<EditorSheet | null>(null);
  const [isCorrecting, setCorrecting] = useState(false);
  const [isPriceHighlit, highlightPrices] = usePriceHighlight();
  useScrollToHash();

  const form = usePurchaseDraft(purchase);
  const { draft, isDirty, totals, landed, goods, change, today } = form;
  const { lines } = draft;
  const { totalCents } = totals;
  const { running, ...actions } = usePurchaseActions(purchase, form);
  const isBusy = running !== null;
  useUnsavedWork(isDirty, 'As alterações desta compra serão perdidas.', isBusy);

  // A completely received purchase can be edited only after the user has chosen "Corrigir valores" in the menu.
  const isComplete = purchase?.status === 'received' && purchase.receiveProgress === 'complete';
  const isEditable = (purchase?.can.edit ?? true) && (!isComplete || isCorrecting);
  const isUnderWay = purchase?.status === 'draft' || purchase?.status === 'ordered';
  const hasArrived = purchase
    ? purchase.status === 'received' || purchase.receivedPercent > 0
    : false;
  const faultyLines = isEditable ? lines.filter(purchaseLineIssue).length : 0;
  const setLines = (changed: PurchaseDraftLine[]) => change({ lines: changed });

  const { primary, secondary, obstacle, mustSaveFirst } = offeredActions({
    purchase,
    draft,
    totalCents,
    isEditable,
    isDirty,
    installmentsFit: checkDraftInstallments(draft, totalCents).ok,
  });
  const act: Record<EditorAction, () => unknown> = {
    save: actions.save,
    saveAndConfirm: actions.saveAndConfirm,
    confirm: actions.confirmOrder,
    receive: () => setSheet({ shows: 'receipt' }),
  };
  const buttonFor = (action: OfferedAction | undefined) =>
    action && (
      <EditorButton
        action={action}
        isMain={action === primary}
        isBusy={isBusy}
        isRunning={running === action.does}
        onPress={() => act[action.does]()}
      />
    );
  const hasFoot = (isWide && primary) || secondary || obstacle;

  function takeReceipt({ purchase: fresh, received }: PurchaseReceiveResult) {
    actions.takeOver(fresh);
    if (received.length > 0 && setsPrices) highlightPrices();
  }

  const showsPrices = hasArrived && setsPrices && purchase?.can.pricePreview;
  const payables = purchase && <Payables payables={purchase.payables} />;
  const columnClasses = 'grid grid-cols-1 gap-3 lg:gap-5';
  return (
    <PageScaffold
      title={purchase ? purchaseTitle(purchase.number) : 'Nova compra'}
      subtitle={!isDesktop && draft.supplierName}
      back={back}
      width="xl"
      className="max-lg:p-3"
      actions={
        purchase && (
          <PurchaseMenu
            purchase={purchase}
            disabled={isBusy}
            onCorrect={purchase.can.edit && !isEditable ? () => setCorrecting(true) : undefined}
            onCancel={actions.cancelPurchase}
            onDelete={actions.deleteDraft}
          />
        )
      }
    >
      <div
        className={cx(
          'grid grid-cols-1 items-start gap-3 lg:gap-5 xl:grid-cols-[minmax(0,1fr)_21.25rem]',
          !showsPrices && 'xl:grid-rows-[auto_1fr]',
        )}
      >
        {/* Locked while a request is running, because the response replaces the values in the form. */}
        <div inert={isBusy} className={columnClasses}>
          {purchase && (
            <PurchaseBanner purchase={purchase} timezone={timezone} isEditable={isEditable} />
          )}
          <PurchaseAttention issues={isUnderWay ? purchase.issues : []} faultyLines={faultyLines} />
          {isEditable ? (
            <SupplierSection
              invoice={draft}
              status={purchase?.status ?? 'draft'}
              today={today}
              onChange={change}
            />
          ) : (
            <SupplierFacts invoice={draft} />
          )}
          <PurchaseItemsCard
            lines={lines}
            landed={landed}
            editable={isEditable}
            showReceived={hasArrived}
            onChange={setLines}
            onAddProduct={() => setSheet({ shows: 'products' })}
            onEditGrade={(productId) => setSheet({ shows: 'grade', productId })}
            onImportXml={purchase ? undefined : () => void navigate(paths.purchaseImport)}
          />
        </div>

        {/* The summary stays visible while the page scrolls, but only within this element. The element ends above the
            sale prices, so that the summary never covers them. */}
        <div className={cx('xl:self-stretch', !showsPrices && 'xl:row-span-2')}>
          <PurchaseSummaryCard
            status={purchase?.status}
            totals={totals}
            goods={goods}
            costs={draft}
            isEditable={isEditable}
            isLocked={isBusy}
            onChange={change}
            foot={
              hasFoot && (
                <>
                  {isWide && buttonFor(primary)}
                  {buttonFor(secondary)}
                  {obstacle && <p className="text-caption font-medium text-danger">{obstacle}</p>}
                  {mustSaveFirst && (
                    <p className="text-caption text-ink-3">
                      Salve as alterações para confirmar ou receber.
                    </p>
                  )}
                </>
              )
            }
          />
        </div>

        {showsPrices && (
          <div inert={isBusy} className="min-w-0 xl:col-span-2">
            <PurchasePricesCard purchaseId={purchase.id} highlight={isPriceHighlit} />
          </div>
        )}

        <div inert={isBusy} className={columnClasses}>
          <SupplierPaymentCard
            draft={draft}
            totalCents={totalCents}
            todayKey={today}
            editable={isEditable}
            status={purchase?.status ?? 'draft'}
            onChange={change}
          />
          <PurchaseNotes notes={draft.notes} isEditable={isEditable} onChange={change} />
          {purchase && <StockEntries movements={purchase.movements} timezone={timezone} />}
          {!showsPrices && payables}
        </div>
        {/* If the sale prices are shown, there is a free column beside the payment and the notes. The bills are in
            this column then. */}
        {showsPrices && payables}
      </div>

      {!isWide && primary && (
        <>
          <BottomSpacer />
          <BottomBar>
            <p className="shrink-0 grow">
              <span className="block text-caption text-ink-2">{goodsLabel(goods) || 'Total'}</span>
              <PriceTag cents={totalCents} size="lg" />
            </p>
            <div className="w-[58%] max-w-80">{buttonFor(primary)}</div>
          </BottomBar>
        </>
      )}
      <EditorSheets
        sheet={sheet}
        onChange={setSheet}
        purchase={purchase}
        lines={lines}
        onLines={setLines}
        onReceived={takeReceipt}
      />
    </PageScaffold>
  );
}
