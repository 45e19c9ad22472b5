import type { PosProduct, Product } from '@torvi/contracts';
import { Field, FormSheet, freshSheet, Input, MoneyInput, toast, useStillOpen } from '@torvi/ui';
import { useRef } from 'react';
import { useForm } from '#core/form/useForm.ts';
import { useCreateProduct } from '#features/products/api/products.ts';
import type { SheetControl } from '../shared/SheetControl.ts';

interface QuickProductSheetProps extends SheetControl {
  categoryId: string | null;
  /** Puts the new product into the sale. */
  onCreated: (product: PosProduct) => void;
}

const newProduct = () => ({ name: '', priceCents: 0 });

/** Registers what the customer is holding, by name and price, without leaving the sale. */
export const QuickProductSheet = freshSheet(
  ({ open, onOpenChange, categoryId, onCreated }: QuickProductSheetProps) => {
    const create = useCreateProduct();
    const isStillOpen = useStillOpen();
    const priceField = useRef<HTMLInputElement>(null);
    const form = useForm(newProduct);

    const register = (typed: typeof form.values) =>
      create.mutate(
        { ...typed, categoryId, isActive: true, showInCatalog: true },
        {
          onSuccess(product) {
            toast.success('Produto cadastrado!');
            // Whoever closed the sheet meanwhile may be serving the next customer.
            if (!isStillOpen()) return;
            onCreated(asPosProduct(product));
            onOpenChange(false);
          },
          onError: (failure) => form.refuse(failure),
        },
      );

    return (
      <FormSheet
        open={open}
        onOpenChange={onOpenChange}
        size="sm"
        title="Cadastro rápido"
        description="Cadastre agora e complete os detalhes depois em Produtos."
        submitLabel="Cadastrar e adicionar à venda"
        canSubmit={form.values.name.trim().length >= 2}
        isSending={create.isPending}
        onSubmit={form.submit(register)}
      >
        <Field label="Nome do produto" required error={form.errors['name']}>
          {(control) => (
            <Input
              {...control}
              {...form.text('name')}
              autoFocus
              maxLength={120}
              autoComplete="off"
              enterKeyHint="next"
              onKeyDown={(event) => {
                // Nobody gives the product away by pressing Enter before the price.
                if (event.key !== 'Enter') return;
                event.preventDefault();
                priceField.current?.focus();
              }}
            />
          )}
        </Field>
        <Field label="Preço de venda" required error={form.errors['priceCents']}>
          {(control) => (
            <MoneyInput
              {...control}
              {...form.value('priceCents')}
              ref={priceField}
              enterKeyHint="done"
            />
          )}
        </Field>
      </FormSheet>
    );
  },
);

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
