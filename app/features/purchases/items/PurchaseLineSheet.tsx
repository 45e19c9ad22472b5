/*
 * Shows one purchase line in a sheet, where it can be corrected, linked to a product or removed.
 * No button saves the edits: each one goes straight to onPatch, the parent changes the line, and
 * the new line comes back through the props. If the line has an issue, a notice explains it and
 * may offer a button to resolve it. A purchase that can't be edited shows the same values, but
 * with disabled fields and without the buttons that change the line.
 */
import {
  formatMoney,
  isFractionalUnit,
  joined,
  type LandedCost,
  maxItemTextLength,
  productUnits,
  purchaseLineTotalCents,
  singularUnit,
} from '@torvi/contracts';
import {
  Button,
  Field,
  Input,
  MoneyInput,
  Notice,
  PriceTag,
  remountOnOpen,
  Select,
  Sheet,
  Thumbnail,
} from '@torvi/ui';
import type { ReactNode } from 'react';
import { QtyInput } from '#core/quantity/QtyInput.tsx';
import Link from '~icons/ph/link-simple';
import Trash from '~icons/ph/trash';
import { purchaseLineIssue } from '../shared/lineIssue.ts';
import type { PurchaseDraftLine } from '../shared/purchaseDraft.ts';
import type { LineChanges } from './changeLines.ts';

interface PurchaseLineSheetProps {
  open: boolean;
  /**
   * PurchaseItemsCard closes the sheet on each call, whatever the value is.
   */
  onOpenChange: (open: boolean) => void;
  /**
   * Undefined while no line is open. The sheet then has no content.
   */
  line: PurchaseDraftLine | undefined;
  landed: LandedCost | undefined;
  editable: boolean;
  /**
   * Gets only the changed fields. The parent passes them through changedLine, which may adjust
   * others: a new quantity or unit cost usually removes the value from the invoice, and a new unit
   * may change the quantity. A new discount or description leaves the rest alone.
   */
  onPatch: (changes: LineChanges) => void;
  onRemove: () => void;
  /**
   * PurchaseItemsCard closes this sheet and opens the dialog for linking to the catalogue.
   */
  onLink: () => void;
}

export const PurchaseLineSheet = remountOnOpen(
  ({
    open,
    onOpenChange,
    line,
    landed,
    editable,
    onPatch,
    onRemove,
    onLink,
  }: PurchaseLineSheetProps) => {
    const issue = line && purchaseLineIssue(line);
    // Appears in one of two places: next to the linked product, or in the notice if the line has
    // an issue but no product yet.
    const linkButton = editable && (
      <Button variant="outline" size="sm" leftIcon={<Link />} onClick={onLink}>
        {line?.productId ? 'Trocar' : 'Vincular'}
      </Button>
    );
    // Some issues come with an answer, a set of changes that one click applies through onPatch. It
    // is offered only for a line that already has a product, since the others get the link button
    // in the same place.
    const answer = editable ? issue?.answer : undefined;
    const answerButton = answer && (
      <Button variant="outline" size="sm" onClick={() => onPatch(answer.changes)}>
        {answer.text}
      </Button>
    );
    // The product's name counts only if the line is linked. Otherwise, or if that name is empty,
    // the description from the invoice is used.
    const name = (line?.productId && line.productName) || line?.description;
    return (
      <Sheet
        open={open}
        onOpenChange={onOpenChange}
        title={joined(' · ', [name, line?.variantName]) || 'Item'}
        footer={
          <>
            {editable && (
              <Button variant="danger-ghost" leftIcon={<Trash />} onClick={onRemove}>
                Tirar da compra
              </Button>
            )}
            <Button onClick={() => onOpenChange(false)}>Pronto</Button>
          </>
        }
      >
        {line && (
          <div className="grid grid-cols-1 gap-4">
            {line.productId && <LinkedProduct line={line} linkButton={linkButton} />}
            {issue && (
              <Notice tone="warning" action={line.productId ? answerButton : linkButton}>
                {issue.text}
              </Notice>
            )}
            <LineFields line={line} editable={editable} onPatch={onPatch} />
            <dl className="grid gap-1.5 border-t border-line pt-4 text-label">
              <div className="flex items-baseline justify-between gap-3">
                <dt className="text-ink-2">Total da linha</dt>
                <dd>
                  <PriceTag cents={purchaseLineTotalCents(line)} />
                </dd>
              </div>
              <div className="flex items-baseline justify-between gap-3">
                <dt className="text-ink-2">Custo final por {singularUnit(line.unit)}</dt>
                <dd className="tabular-nums">
                  {landed ? formatMoney(landed.landedUnitCostCents) : '–'}
                </dd>
              </div>
            </dl>
          </div>
        )}
      </Sheet>
    );
  },
);

interface LinkedProductProps {
  line: PurchaseDraftLine;
  linkButton: ReactNode;
}

function LinkedProduct({ line, linkButton }: LinkedProductProps) {
  const { productName, variantName, productCode, description, thumbUrl } = line;
  // The text for a product without variants appears only if there is no product code to show
  // either.
  const details = joined(' · ', [variantName, productCode]) || 'Produto sem grade';
  return (
    <div className="flex items-center gap-3 rounded-lg bg-surface-2 p-3">
      <Thumbnail name={productName ?? description} src={thumbUrl} size={44} rounded="lg" />
      <div className="min-w-0 grow">
        <p className="font-medium wrap-anywhere">{productName}</p>
        <p className="text-caption wrap-anywhere text-ink-2">{details}</p>
      </div>
      {linkButton}
    </div>
  );
}

/**
 * Here the line is required, so the sheet renders the fields only after checking that there is
 * one.
 */
type LineFieldsProps = Pick<PurchaseLineSheetProps, 'editable' | 'onPatch'> & {
  line: PurchaseDraftLine;
};

/**
 * Each field patches a single property, and the others follow from changedLine. For example, 3
 * boxes at 12000 cents are worth 36000. If the number of pieces is unknown, changing the unit to
 * pieces sets the quantity to 0 but keeps this value. Typing 36 then gives a unit cost of 36000 /
 * 36 = 1000 cents.
 */
function LineFields({ line, editable, onPatch }: LineFieldsProps) {
  // An invoice may use a unit that isn't in productUnits. Adding the line's own unit makes sure
  // that the select has an option for its current value, and the set drops it if it is already
  // there. Once the user picks another unit, the added one disappears from the list.
  const units = new Set([...productUnits.map(({ value }) => value as string), line.unit]);
  return (
    <fieldset disabled={!editable} className="grid grid-cols-1 gap-4 sm:grid-cols-2">
      <Field label="Descrição na nota" className="sm:col-span-2">
        {(field) => (
          <Input
            {...field}
            maxLength={maxItemTextLength}
            value={line.description}
            onChange={(event) => onPatch({ description: event.target.value })}
          />
        )}
      </Field>
      <Field label="Quantidade">
        {(field) => (
          <QtyInput
            {...field}
            className="w-full"
            fractional={isFractionalUnit(line.unit)}
            disabled={!editable}
            value={line.quantity}
            onChange={(quantity) => onPatch({ quantity })}
          />
        )}
      </Field>
      <Field label="Unidade">
        {(field) => (
          <Select
            {...field}
            value={line.unit}
            onChange={(event) => onPatch({ unit: event.target.value })}
          >
            {[...units].map((unit) => (
              <option key={unit} value={unit}>
                {unit.toUpperCase()}
              </option>
            ))}
          </Select>
        )}
      </Field>
      <Field label="Custo unitário">
        {(field) => (
          <MoneyInput
            {...field}
            allowEmpty
            placeholder="–"
            value={line.unitCostCents}
            onChange={(unitCostCents) => onPatch({ unitCostCents })}
          />
        )}
      </Field>
      <Field label="Desconto da linha">
        {(field) => (
          <MoneyInput
            {...field}
            allowEmpty
            value={line.discountCents}
            onChange={(discountCents) => onPatch({ discountCents })}
          />
        )}
      </Field>
    </fieldset>
  );
}
