import type { Product } from '@torvi/contracts';
import { Button, Form, remountOnOpen, Sheet, toast } from '@torvi/ui';
import { useEffect, useState } from 'react';
import { useNavigate } from 'react-router';
import { useForm } from '#core/form/useForm.ts';
import { paths } from '#core/navigation/paths.ts';
import { TextLink } from '#core/navigation/TextLink.tsx';
import ArrowRight from '~icons/ph/arrow-right-bold';
import CheckCircle from '~icons/ph/check-circle-fill';
import { useCreateProduct } from '../api/products.ts';
import { NameAndPriceFields } from '../shared/NameAndPriceFields.tsx';

type Added = Pick<Product, 'id' | 'name'>;

const emptyProduct = { name: '', priceCents: 0 };

interface QuickCreateProductSheetProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
}

/** Creates products one after another, with only name and price. The sheet stays open after each product. */
export const QuickCreateProductSheet = remountOnOpen(
  ({ open, onOpenChange }: QuickCreateProductSheetProps) => {
    const navigate = useNavigate();
    const create = useCreateProduct();
    const form = useForm(() => emptyProduct);
    /** Products created since the sheet was opened, newest first. */
    const [added, setAdded] = useState<Added[]>([]);

    // Shows one toast for all created products when the sheet is closed. If the last response arrives only after that,
    // its product gets a toast of its own.
    useEffect(() => {
      const [last] = added;
      if (open || !last) return;
      toast.success(
        added.length === 1 ? `"${last.name}" adicionado` : `${added.length} produtos adicionados`,
      );
      setAdded([]);
    }, [open, added]);

    const product = { name: form.values.name.trim(), priceCents: form.values.priceCents };
    const isComplete = product.name !== '' && product.priceCents > 0;

    const add = () =>
      create.mutate(product, {
        onSuccess(created) {
          setAdded((before) => [created, ...before]);
          form.restart(emptyProduct);
        },
        onError: (failure) => form.refuse(failure),
      });

    function addDetails() {
      onOpenChange(false);
      navigate(paths.newProduct, { state: { prefill: product } });
    }

    return (
      <Sheet
        open={open}
        onOpenChange={onOpenChange}
        size="sm"
        title="Cadastro rápido"
        description="Só nome e preço. Complete fotos, estoque e variações depois."
      >
        <Form onSubmit={form.submit(add)} isSending={create.isPending}>
          {/* The new `key` after each product resets the fields, and the name field gets the focus again. */}
          <NameAndPriceFields key={added.length} form={form} />
          <Button type="submit" size="lg" block disabled={!isComplete} loading={create.isPending}>
            Adicionar produto
          </Button>
        </Form>
        <RecentlyAdded products={added.slice(0, 3)} onOpen={() => onOpenChange(false)} />
        <Button variant="link" rightIcon={<ArrowRight />} onClick={addDetails} className="mt-4">
          Mais detalhes (fotos, estoque, variações)
        </Button>
      </Sheet>
    );
  },
);

function RecentlyAdded({ products, onOpen }: { products: Added[]; onOpen: () => void }) {
  return (
    <ul aria-live="polite" className="mt-4 grid gap-2 text-label empty:hidden">
      {products.map(({ id, name }) => (
        <li key={id} className="flex animate-appear items-center gap-2">
          <CheckCircle aria-hidden="true" className="size-5 shrink-0 text-success" />
          <span className="min-w-0 grow truncate">
            <b className="font-semibold">{name}</b> adicionado
          </span>
          <TextLink to={paths.product(id)} aria-label={`Editar ${name}`} onClick={onOpen}>
            Editar
          </TextLink>
        </li>
      ))}
    </ul>
  );
}
