/*
 * Renders the inputs of a manual stock movement: its kind, the variant, the quantity with a
 * preview of the balance, and, outside a draft, cost and reason. The component is controlled: the
 * caller owns the typed movement, and each input reports a complete new one through onChange.
 * Helpers from typedMovement.ts turn that movement and the target into the values shown and the
 * balances before and after. A separate query for reserved pieces feeds the notice that appears
 * while the shelf is being counted.
 */
import { type FieldMessages, isFractionalUnit, maxReasonLength } from '@torvi/contracts';
import { Chip, Field, Input, MoneyInput, Notice, SegmentedControl, useIsDesktop } from '@torvi/ui';
import { QtyInput } from '#core/quantity/QtyInput.tsx';
import { formatStockQty, parseMeasured } from '#core/quantity/quantities.ts';
import { usePermission } from '#core/session/usePermission.ts';
import { useReservedPieces } from '../../api/stock.ts';
import { BalanceChange } from './BalanceChange.tsx';
import {
  type ManualMovementKind,
  manualMovementKinds,
  purchaseReason,
  quickMovementReasons,
} from './manualMovements.ts';
import {
  balanceAfter,
  balanceBefore,
  type StockMovementTarget,
  shownMovement,
  type TypedMovement,
  withKind,
  withVariant,
} from './typedMovement.ts';
import { VariantChoice } from './VariantChoice.tsx';

/**
 * The order here is the order of the segments on screen.
 */
const kinds: ManualMovementKind[] = ['entry', 'exit', 'adjustment'];
const segments = kinds.map((value) => ({ value, label: manualMovementKinds[value].shortLabel }));

interface MovementFieldsProps {
  typed: TypedMovement;
  target: StockMovementTarget;
  onChange: (movement: TypedMovement) => void;
  /**
   * True for a product that is still being created. Cost and reason are then hidden, and the
   * previewed balance is kept from going below 0.
   */
  isDraft: boolean;
  /**
   * Only the messages under 'variantKey' and 'quantity' are shown here. Cost and reason have no
   * error text.
   */
  errors: FieldMessages;
}

export function MovementFields({ typed, target, onChange, isDraft, errors }: MovementFieldsProps) {
  const canViewCost = usePermission('products.view_cost');
  const isDesktop = useIsDesktop();
  // Inputs display `movement`, but changes are built from `typed`. Spreading `movement` into
  // onChange instead would write the values derived for display into the caller's state.
  const movement = shownMovement(typed, target);
  const { type, quantity, unitCostCents, reason } = movement;
  // Without a unit the product is counted in 'un', and without variants the variant choice is left
  // out. The defaults replace undefined, not null.
  const { unit = 'un', variants = [] } = target;
  // Can be null. The balance preview is then left out, the quantity doesn't take the focus, and a
  // measured text is read against a balance of 0.
  const before = balanceBefore(movement, target);
  const isAdjustment = type === 'adjustment';
  // With a stock of 0, an entry may be the first count of the shelf.
  const countsShelf = isAdjustment || (type === 'entry' && before === 0);
  // A hook can't be called conditionally, so the condition sits in its argument: an entry onto a
  // balance of 4 passes undefined instead of the product's id. Until data arrives the list is
  // empty and no notice appears.
  const { data: ordered = [] } = useReservedPieces(countsShelf ? target.productId : undefined);
  // Reservations are kept per variant, so only those of the variant shown count. For an entry, the
  // notice adds that pieces that have just arrived are all counted in.
  const waiting = ordered.find(({ variantId }) => variantId === movement.variantKey);

  // The cost field needs an entry, a product that already exists and the right to see costs. In a
  // draft, a calculated balance of -3 is previewed as 0, so the negative warning doesn't appear
  // either. Quick reasons fill the same text as the input: pressing the selected chip clears it,
  // and editing the text so that it no longer matches deselects the chip.
  return (
    <div className="grid grid-cols-1 gap-5">
      <SegmentedControl
        aria-label="Tipo de movimentação"
        value={type}
        onChange={(kind) => onChange(withKind(typed, kind))}
        options={segments}
        className="flex w-full"
      />
      {variants.length > 0 && (
        <VariantChoice
          variants={variants}
          unit={unit}
          value={movement.variantKey}
          onChange={(key) => onChange(withVariant(typed, key))}
          error={errors['variantKey']}
        />
      )}
      {waiting && (
        <Notice tone="warning">
          {`${formatStockQty(waiting.quantity, unit)} na prateleira já ${waiting.quantity === 1 ? 'é' : 'são'} de pedidos. Deixe fora da contagem.`}
          {!isAdjustment && ' Peças que chegaram agora entram todas.'}
        </Notice>
      )}
      <div className="grid gap-2">
        <Field label={isAdjustment ? 'Novo saldo' : 'Quantidade'} error={errors['quantity']}>
          {(field) => (
            <QtyInput
              {...field}
              size="lg"
              value={quantity}
              onChange={(changed) => onChange({ ...typed, quantity: changed })}
              fractional={isFractionalUnit(unit)}
              read={
                isFractionalUnit(unit)
                  ? (text) => parseMeasured(text, unit, before ?? 0)
                  : undefined
              }
              // Doesn't get the focus on phones, because the keyboard would cover the fields above.
              autoFocus={isDesktop && before !== null}
              className="w-full"
            />
          )}
        </Field>
        {before !== null && (
          <BalanceChange
            before={before}
            after={
              // The initial stock of a new product is never below 0.
              isDraft ? Math.max(0, balanceAfter(before, movement)) : balanceAfter(before, movement)
            }
            unit={unit}
          />
        )}
      </div>
      {type === 'entry' && !isDraft && canViewCost && (
        <Field label="Custo unitário (opcional)" hint="Se informado, atualiza o custo do produto.">
          {(field) => (
            <MoneyInput
              {...field}
              allowEmpty
              placeholder="–"
              value={unitCostCents}
              onChange={(cents) => onChange({ ...typed, unitCostCents: cents })}
            />
          )}
        </Field>
      )}
      {!isDraft && (
        <div className="grid gap-2.5">
          <Field
            label="Motivo (opcional)"
            hint={
              type === 'entry' &&
              reason === purchaseReason &&
              'Vai lançar a nota em Compras? Receba as peças lá: aqui e lá, entrariam duas vezes.'
            }
          >
            {(field) => (
              <Input
                {...field}
                maxLength={maxReasonLength}
                placeholder={`Ex.: ${manualMovementKinds[type].reasonExample}`}
                value={reason}
                onChange={(event) => onChange({ ...typed, reason: event.target.value })}
              />
            )}
          </Field>
          <div className="flex flex-wrap gap-x-1.5 gap-y-2">
            {quickMovementReasons[type].map((quick) => (
              <Chip
                key={quick}
                selected={quick === reason}
                onClick={() => onChange({ ...typed, reason: quick === reason ? '' : quick })}
              >
                {quick}
              </Chip>
            ))}
          </div>
        </div>
      )}
    </div>
  );
}
