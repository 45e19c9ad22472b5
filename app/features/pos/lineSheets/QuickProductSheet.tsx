import type { PosProduct, Product } from '@torvi/contracts';
import { Button, Field, Input, ignoreScannedEnter, MoneyInput, Sheet, toast } from '@torvi/ui';
import { type SubmitEvent, useId, useRef } from 'react';
import { useCreateProduct } from '#features/products/api/products.ts';
import type { SheetControl } from '../shared/SheetControl.ts';
import { useSheetForm } from '../shared/useSheetForm.ts';
import { useStillOpen } from '../shared/useStillOpen.ts';

interface QuickProductSheetProps extends SheetControl {
  categoryId: string | null;
  /** Puts the new product into the sale. */
  onCreated: (product: PosProduct) => void;
}

const newProduct = () => ({ name: '', priceCents: 0 });

/** Registers what the customer is holding, by name and price, without leaving the sale. */
export function QuickProductSheet({
  open,
  onOpenChange,
  categoryId,
  onCreated,
}: QuickProductSheetProps) {
  const create = useCreateProduct();
  const stillOpen = useStillOpen(open);
  const formId = useId();
  const nameField = useRef<HTMLInputElement>(null);
  const priceField = useRef<HTMLInputElement>(null);
  const [{ name, priceCents }, change] = useSheetForm(open, newProduct);
  const isComplete = name.trim().length >= 2;

  function submit(event: SubmitEvent) {
    event.preventDefault();
    if (!isComplete) return;
    const isStillOpen = stillOpen();
    create.mutate(
      { name, priceCents, categoryId, isActive: true, showInCatalog: true },
      {
        onSuccess(product) {
          toast.success('Produto cadastrado!');
          // Whoever closed the sheet meanwhile may be serving the next customer.
          if (!isStillOpen()) return;
          onCreated(asPosProduct(product));
          onOpenChange(false);
        },
      },
    );
  }

  return (
    <Sheet
      open={open}
      onOpenChange={onOpenChange}
      size="sm"
      title="Cadastro rápido"
      description="Cadastre agora e complete os detalhes depois em Produtos."
      initialFocus={nameField}
      footer={
        <Button
          type="submit"
          form={formId}
          size="lg"
          block
          disabled={!isComplete}
          loading={create.isPending}
        >
          Cadastrar e adicionar à venda
        </Button>
      }
    >
      <form
        id={formId}
        onSubmit={submit}
        onKeyDown={ignoreScannedEnter}
        className="grid grid-cols-1 gap-4"
      >
        <Field label="Nome do produto" required>
          {(control) => (
            <Input
              {...control}
              ref={nameField}
              maxLength={120}
              readOnly={create.isPending}
              autoComplete="off"
              enterKeyHint="next"
              value={name}
              onChange={(event) => change({ name: event.target.value })}
              onKeyDown={(event) => {
                // Nobody gives the product away by pressing Enter before the price.
                if (event.key !== 'Enter') return;
                event.preventDefault();
                priceField.current?.focus();
              }}
            />
          )}
        </Field>
        <Field label="Preço de venda" required>
          {(control) => (
            <MoneyInput
              {...control}
              ref={priceField}
              readOnly={create.isPending}
              enterKeyHint="done"
              value={priceCents}
              onChange={(cents) => change({ priceCents: cents })}
            />
          )}
        </Field>
      </form>
    </Sheet>
  );
}

function asPosProduct(product: Product): PosProduct {
  return {
    id: product.id,
    name: product.name,
    code: product.code,
    barcode: product.barcode,
    priceCents: product.priceCents,
    promoPriceCents: product.promoPriceCents,
    costCents: product.costCents,
    unit: product.unit,
    categoryId: product.categoryId,
    isFeatured: product.isFeatured,
    manageStock: product.manageStock,
    stock: product.stock,
    thumbUrl: product.thumbUrl,
    variants: [],
  };
}
