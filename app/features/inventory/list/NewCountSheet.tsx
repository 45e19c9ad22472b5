/*
 * Asks for the name, scope and notes of a new stock count, creates it and leads to its page. The
 * form keeps its values as a `NewCount`, and `requestOf` converts them both for checking against
 * the schema and for sending, so what was checked is what goes out. If the server refuses because
 * another count already includes some of the products, `overlapIn` recognises that answer, and a
 * notice offers to open the other count. The chips for categories and products keep no selection
 * themselves: they receive it from the form and hand back a new one.
 */
import {
  type CountOverlap,
  countLabel,
  faultsIn,
  type InventoryCountCreateRequest,
  inventoryCountSchema,
  maxCommentLength,
  maxCountNameLength,
  type ProductListItem,
  titleCaseIfAllCaps,
} from '@torvi/contracts';
import { Button, Chip, FormSheet, Notice, OptionCards, Skeleton, toast } from '@torvi/ui';
import { type ReactNode, useState } from 'react';
import { useNavigate } from 'react-router';
import { ApiError } from '#core/api/errors.ts';
import { TextField } from '#core/form/TextField.tsx';
import { useForm } from '#core/form/useForm.ts';
import { paths } from '#core/navigation/paths.ts';
import { ReadList } from '#core/page/ReadList.tsx';
import { inventoryCountTitle } from '#core/stock/texts.ts';
import { useCategories } from '#features/products/api/categories.ts';
import { ProductPickerSheet } from '#features/products/shared/ProductPickerSheet.tsx';
import { useStartCount } from '../api/counts.ts';

interface NewCountSheetProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
  defaultName: string;
}

/**
 * What the form holds, as opposed to what is sent. Products are kept whole, because the chips show
 * their names and the picker starts from them; the request needs only their ids.
 */
interface NewCount {
  name: string;
  scope: 'all' | 'categories' | 'products';
  categoryIds: readonly string[];
  products: readonly ProductListItem[];
  notes: string;
}

const scopes = [
  { value: 'all', label: 'Tudo', description: 'Todo o estoque' },
  { value: 'categories', label: 'Categorias', description: 'Uma arara por vez' },
  { value: 'products', label: 'Produtos', description: 'Só alguns modelos' },
] as const;

export function NewCountSheet({ open, onOpenChange, defaultName }: NewCountSheetProps) {
  const navigate = useNavigate();
  const start = useStartCount();
  // Derived from the mutation's latest error on each render, so the notice disappears without
  // further state when the mutation is reset or sent again.
  const overlap = overlapIn(start.error);
  // The check runs on the converted request, so a name of blanks is judged as an empty one, and a
  // selection left over from another scope plays no part.
  const form = useForm<NewCount>(
    () => ({ name: defaultName, scope: 'all', categoryIds: [], products: [], notes: '' }),
    (typed) => faultsIn(inventoryCountSchema, requestOf(typed)),
  );
  const { scope } = form.values;
  // Faults carry the field names of the request, not of the form: missing products are reported
  // under `productIds`, although the form calls them `products`.
  const scopeFault = form.errors['categoryIds'] ?? form.errors['productIds'];

  // Used for the new count and for the one that overlaps. The sheet is told to close in both
  // cases, as its owner holds the open state.
  function goTo(countId: string) {
    onOpenChange(false);
    navigate(paths.stockCount(countId));
  }
  const send = (typed: NewCount) =>
    start.mutate(requestOf(typed), {
      onSuccess({ id, number, summary }) {
        // The total comes from the response, because the form knows the chosen scope but not how
        // many items it covers.
        const items = countLabel(summary.itemsTotal, 'item', 'itens');
        toast.success(`${inventoryCountTitle(number)} aberta com ${items}`);
        goTo(id);
      },
      onError(failure) {
        // An overlap concerns no single field, so its message goes under the empty name, where the
        // notice reads it as `form.errors['']`. Any other failure is left alone here.
        if (overlapIn(failure)) form.refuse(failure, '');
      },
    });

  return (
    <FormSheet
      open={open}
      onOpenChange={onOpenChange}
      title="Nova contagem"
      description="O sistema anota o saldo de cada peça agora. Você conta, confere as diferenças e aplica tudo de uma vez."
      cancelLabel="Cancelar"
      submitLabel="Começar a contar"
      isSending={start.isPending}
      onSubmit={form.submit(send)}
    >
      {overlap && (
        <Notice
          role="alert"
          tone="warning"
          action={
            <Button size="sm" variant="dark" onClick={() => goTo(overlap.countId)}>
              Abrir a {inventoryCountTitle(overlap.countNumber ?? 0).toLowerCase()}
            </Button>
          }
        >
          {form.errors['']}
        </Notice>
      )}
      <TextField
        form={form}
        name="name"
        label="Nome"
        required
        maxLength={maxCountNameLength}
        placeholder="Ex.: Balanço de outubro"
      />
      <Part title="O que contar">
        <OptionCards
          aria-label="O que contar"
          columns={3}
          options={scopes}
          value={scope}
          onChange={(chosen) => {
            form.set({ scope: chosen });
            // The refusal was about the previous scope. Resetting the mutation clears
            // `start.error`, and with it `overlap` and the notice.
            if (overlap) start.reset();
          }}
        />
      </Part>
      {scope === 'categories' && <CategoryChips {...form.value('categoryIds')} />}
      {scope === 'products' && <ProductChips {...form.value('products')} />}
      {scopeFault && (
        <p ref={bringIntoView} role="alert" className="text-label font-medium text-danger">
          {scopeFault}
        </p>
      )}
      <TextField
        form={form}
        name="notes"
        label="Observações"
        rows={2}
        maxLength={maxCommentLength}
        placeholder="Quem conta, onde, o que conferir..."
      />
      <p className="text-label text-ink-2">
        Entram os produtos ativos com controle de estoque: uma linha por cor e tamanho. Pode vender
        enquanto conta: o ajuste considera as vendas feitas no meio.
      </p>
    </FormSheet>
  );
}

/** Scrolls the error into view. On phones, the submit button may cover this part of the form. */
function bringIntoView(fault: HTMLElement | null) {
  // React calls this ref with the element when the fault appears and with null when it goes. The
  // function must stay outside the component: a new function on each render would be called again
  // each time, and the form would jump while the user types.
  fault?.scrollIntoView({ block: 'center' });
}

/** Builds the request. Categories and products that were chosen for another scope stay in the form, but aren't sent. */
function requestOf({ name, scope, categoryIds, products, notes }: NewCount) {
  // With the scope "categories", two chosen categories and three products left from before give
  // two `categoryIds` and no `productIds`. Notes made only of blanks become null, whereas a blank
  // name becomes an empty string, which the check reports.
  return {
    name: name.trim(),
    scope,
    categoryIds: scope === 'categories' ? [...categoryIds] : [],
    productIds: scope === 'products' ? products.map(({ id }) => id) : [],
    notes: notes.trim() || null,
  } satisfies InventoryCountCreateRequest;
}

/**
 * Returns the open stock count that already includes some of these products. Undefined: the request failed for another
 * reason.
 */
function overlapIn(failure: Error | null) {
  // The code alone isn't enough, since a conflict can have other reasons; `reason` below decides.
  if (!(failure instanceof ApiError) || failure.code !== 'CONFLICT') return undefined;
  // The details come from the server unchecked, so every field is treated as optional, and absent
  // details as an empty object.
  const { reason, countId, countNumber } = (failure.details ?? {}) as Partial<CountOverlap>;
  // Without an id there would be nothing to open, so such an answer isn't treated as an overlap.
  // The number may still be undefined, and whoever shows it has to allow for that.
  return reason === 'COUNT_OVERLAP' && countId ? { countId, countNumber } : undefined;
}

function Part({ title, children }: { title: ReactNode; children: ReactNode }) {
  return (
    <div className="grid grid-cols-1 gap-2">
      <p className="text-label font-medium">{title}</p>
      {children}
    </div>
  );
}

/**
 * `value` is read-only: a change is always reported as a whole new array, never made in place.
 */
interface ChoiceProps<Choice> {
  value: readonly Choice[];
  onChange: (value: readonly Choice[]) => void;
}

/**
 * Mounted only while the scope is "categories". The selection outlives it, because it's kept in
 * the form.
 */
function CategoryChips({ value, onChange }: ChoiceProps<string>) {
  const list = useCategories();
  return (
    <Part title="Categorias">
      <ReadList
        list={list}
        what="as categorias"
        flush
        skeleton={<Skeleton className="h-9 rounded-full" />}
        empty={<p className="text-label text-ink-2">Nenhuma categoria cadastrada.</p>}
      >
        {(categories) => (
          <div className="flex flex-wrap gap-2">
            {categories.map(({ id, name }) => {
              // Pressing a chip toggles it, and new ids go to the end: from ['a'], pressing b
              // gives ['a', 'b'], and then pressing a gives ['b'].
              const isChosen = value.includes(id);
              return (
                <Chip
                  key={id}
                  selected={isChosen}
                  onClick={() =>
                    onChange(isChosen ? value.filter((each) => each !== id) : [...value, id])
                  }
                >
                  {titleCaseIfAllCaps(name)}
                </Chip>
              );
            })}
          </div>
        )}
      </ReadList>
    </Part>
  );
}

/**
 * There are two ways to change the selection. A chip removes its own product, while the picker
 * starts from the current products and its result replaces the whole list, so both can pass
 * through the same `onChange`.
 */
function ProductChips({ value, onChange }: ChoiceProps<ProductListItem>) {
  // Only whether the picker is open is kept here; it's lost when the scope changes, unlike the
  // products.
  const [isPicking, setPicking] = useState(false);
  return (
    <Part title={value.length > 0 ? `Produtos (${value.length})` : 'Produtos'}>
      <div className="flex flex-wrap items-center gap-2">
        {value.map(({ id, name }) => (
          <Chip
            key={id}
            removeLabel={`Tirar ${name}`}
            onRemove={() => onChange(value.filter((each) => each.id !== id))}
          >
            {name}
          </Chip>
        ))}
        <Button
          size="sm"
          variant="soft"
          aria-label={value.length > 0 ? 'Mudar produtos' : undefined}
          onClick={() => setPicking(true)}
        >
          {value.length > 0 ? 'Mudar' : 'Escolher produtos'}
        </Button>
      </div>
      <ProductPickerSheet
        open={isPicking}
        onOpenChange={setPicking}
        multiple
        title="Produtos da contagem"
        initialSelected={value}
        onPickMany={onChange}
        confirmLabel="Contar"
      />
    </Part>
  );
}
