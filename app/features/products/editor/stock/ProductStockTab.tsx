/*
 * Puts the stock tab together: the switch for stock control, and below it either balances and
 * links or an offer to turn control on. What is shown comes from `stockDetailsOf`, for new and
 * saved products alike. The switch and the minimum stock sheet both write through `change`, which
 * sends the setting to the server or puts it into the form.
 */
import { cx, toast, useIsDesktop } from '@torvi/ui';
import { useState } from 'react';
import { type StockSettings, useSaveStockSettings } from '../../api/stock.ts';
import { showFormerStockToast, stockControlToast } from '../../shared/showFormerStockToast.ts';
import type { ProductFormContext } from '../ProductFormContext.ts';
import { stockDetailsOf } from './balances.ts';
import { CurrentStock } from './CurrentStock.tsx';
import { MinStockSheet } from './MinStockSheet.tsx';
import { StockIsOff } from './StockIsOff.tsx';
import { StockLinks } from './StockLinks.tsx';
import { StockSwitch } from './StockSwitch.tsx';
import { VariantBalances } from './VariantBalances.tsx';

/**
 * Shows the stock of a product. Changes are saved at once for a saved product, and together with the form for a new
 * one.
 */
export function ProductStockTab({ ctx }: { ctx: ProductFormContext }) {
  const { form, values, product, readOnly, canStock } = ctx;
  const isDesktop = useIsDesktop();
  const settings = useSaveStockSettings();
  const [isMinOpen, setMinOpen] = useState(false);
  const stock = stockDetailsOf(product, values);
  const { manageStock, minStock, unit } = stock;
  // For a saved product the stock permission decides, for a new one only whether the form can be
  // edited. A user without `canStock` can therefore still set the stock of a product being
  // created.
  const canChange = product ? canStock : !readOnly;

  // `showDone` runs only after the server has accepted the change. For a new product it isn't
  // called, because the value has merely gone into the form.
  function change(changes: Partial<StockSettings>, showDone: () => void) {
    if (product) {
      settings.mutate({ productId: product.id, ...changes }, { onSuccess: showDone });
    } else form.set(changes);
  }

  const switchTo = (isOn: boolean) =>
    change({ manageStock: isOn }, () => {
      // A balance other than 0 gets the toast about former stock instead of the plain
      // confirmation. `stock` is the value from the render in which the switch was used.
      if (isOn && stock.stock !== 0) showFormerStockToast();
      else {
        const done = `Controle de estoque ${isOn ? 'ativado' : 'desativado'}`;
        toast.success(done, { id: stockControlToast });
      }
    });
  // False unless control is on and the product has variants. The result is also what chooses
  // between two columns and a single narrow one.
  const balances = manageStock && stock.hasVariants && (
    <VariantBalances ctx={ctx} canMove={canChange} />
  );

  // The variants' balances stand between total and links on small screens, and in the second
  // column on desktop. `isForbidden` can be true only for a saved product: for a new one
  // `canChange` equals `!readOnly`, so the two conditions exclude each other.
  return (
    <div
      className={cx(
        'mx-auto grid grid-cols-1 items-start gap-4 lg:gap-5',
        balances ? 'lg:grid-cols-2' : 'max-w-[48rem]',
      )}
    >
      <div className="grid grid-cols-1 gap-4">
        <StockSwitch
          checked={manageStock}
          onChange={switchTo}
          disabled={!canChange || settings.isPending}
          isForbidden={!canChange && !readOnly}
        />
        {manageStock ? (
          <>
            <CurrentStock {...stock} onMove={canChange ? ctx.openMovement : undefined} />
            {!isDesktop && balances}
            <StockLinks
              productId={product?.id}
              minStock={minStock}
              unit={unit}
              onOpenMin={canChange ? () => setMinOpen(true) : undefined}
            />
          </>
        ) : (
          <StockIsOff
            isPending={settings.isPending}
            onSwitchOn={canChange ? switchTo : undefined}
          />
        )}
      </div>
      {isDesktop && balances}
      <MinStockSheet
        open={isMinOpen}
        onOpenChange={setMinOpen}
        value={minStock}
        unit={unit}
        onSave={(changes) => {
          // The sheet closes right after this call without waiting for the server; the toast
          // follows once saving has succeeded.
          change(changes, () => toast.success('Estoque mínimo atualizado'));
          setMinOpen(false);
        }}
      />
    </div>
  );
}
