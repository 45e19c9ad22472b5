import type { FieldMessages, Product, ProductCreateInput } from '@torvi/contracts';
import { FormSheet, remountOnOpen, toast, useStillOpen } from '@torvi/ui';
import { codeField } from '#core/barcode/codeFields.ts';
import { TextField } from '#core/form/TextField.tsx';
import { useForm } from '#core/form/useForm.ts';
import { useCreateProduct } from '../api/products.ts';
import { NameAndPriceFields } from './NameAndPriceFields.tsx';

interface NewProductSheetProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
  /** What is known of it already. */
  product: Partial<ProductCreateInput>;
  submitLabel: string;
  /** It is sold at once, so its price can't be told later. */
  needsPrice?: boolean | undefined;
  onCreated: (product: Product) => void;
}

/** Registers what is at hand by name and price, without leaving the sale or purchase in which it was missing. */
export const NewProductSheet = remountOnOpen(
  ({ open, onOpenChange, product, submitLabel, needsPrice, onCreated }: NewProductSheetProps) => {
    const create = useCreateProduct();
    const isStillOpen = useStillOpen();
    const form = useForm(
      () => ({ name: product.name ?? '', priceCents: 0, barcode: product.barcode ?? '' }),
      ({ priceCents }): FieldMessages =>
        needsPrice && priceCents === 0 ? { priceCents: 'Informe o preço de venda' } : {},
    );

    const register = (typed: typeof form.values) =>
      create.mutate(
        { ...product, ...typed, isActive: true, showInCatalog: true },
        {
          onSuccess(created) {
            toast.success('Produto cadastrado!');
            // Whoever closed the sheet meanwhile may be serving the next customer.
            if (!isStillOpen()) return;
            onCreated(created);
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
        submitLabel={submitLabel}
        canSubmit={form.values.name.trim().length >= 2}
        isSending={create.isPending}
        onSubmit={form.submit(register)}
      >
        <NameAndPriceFields form={form} />
        {/* Some makers print one on all that they sell: then only the first of their products can have it. */}
        {product.barcode && (
          <TextField {...codeField} form={form} name="barcode" label="Código de barras" />
        )}
      </FormSheet>
    );
  },
);
