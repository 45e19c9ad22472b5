/*
 * Turns the choices about where a coupon applies into partial updates of the shared form state.
 * The scope selects both the picker that is mounted and the error shown under it, and the channel
 * decides whether the banner switch can be used. Changing scope or channel passes only that one
 * field to `set`, so this card leaves the chosen ids and the banner setting as they were.
 */
import {
  Card,
  CardBody,
  CardHeader,
  Fault,
  OptionCards,
  SegmentedControl,
  SwitchRow,
  useIsTabletUp,
} from '@torvi/ui';
import { CategoryPicker } from './CategoryPicker.tsx';
import { ProductPicker } from './ProductPicker.tsx';
import type { CouponFormState } from './useCouponForm.ts';

const channels = [
  { value: 'all', label: 'Ambos', description: 'Catálogo e PDV' },
  { value: 'catalog', label: 'Catálogo', description: 'Pedidos online' },
  { value: 'pos', label: 'PDV', description: 'Vendas no caixa' },
] as const;

/**
 * These values are also the keys of the `scopeFault` lookup, so a new scope needs an entry there
 * and its own content in the card.
 */
const scopes = [
  { value: 'all', label: 'Todos' },
  { value: 'categories', label: 'Categorias' },
  { value: 'products', label: 'Específicos' },
] as const;

/** Edits the sales channels and the products that the coupon is valid for. */
export function PlacesCard({ form }: { form: CouponFormState }) {
  const { values, set, errors } = form;
  const { channel, scope } = values;
  const isTabletUp = useIsTabletUp();
  // Looks up the error of the visible picker only. With scope 'categories' the message for
  // `categoryIds` appears, and one for `productIds` stays hidden until the scope is 'products'.
  // Scope 'all' has nothing to choose, so it has no message.
  const scopeFault = {
    all: undefined,
    categories: errors['categoryIds'],
    products: errors['productIds'],
  }[scope];
  // The switch is shown off and disabled for 'pos', but the stored `showInCatalog` isn't written.
  // A stored true therefore reads as off under 'pos', and this card shows it as on again once
  // another channel is chosen.
  const isCounterOnly = channel === 'pos';

  return (
    <Card>
      <CardHeader title="Onde vale" />
      <CardBody className="grid grid-cols-1 gap-4 pb-1 sm:pb-2">
        <div className="grid grid-cols-1 gap-1.5">
          <p className="font-medium text-label">Canal de venda</p>
          <OptionCards
            aria-label="Canal de venda"
            columns={isTabletUp ? 3 : 1}
            options={channels}
            value={channel}
            onChange={(chosen) => set({ channel: chosen })}
          />
        </div>
        <div className="grid grid-cols-1 gap-2.5">
          <div className="flex flex-wrap items-center justify-between gap-x-4 gap-y-1.5">
            <p className="font-medium text-label">Produtos</p>
            <SegmentedControl
              aria-label="Produtos"
              options={scopes}
              value={scope}
              onChange={(chosen) => set({ scope: chosen })}
              className="max-sm:w-full sm:w-76"
            />
          </div>
          {scope === 'all' && (
            <p className="text-ink-2 text-label">O desconto vale para todos os produtos da loja.</p>
          )}
          {scope === 'categories' && (
            <CategoryPicker
              value={values.categoryIds}
              onChange={(categoryIds) => set({ categoryIds })}
            />
          )}
          {scope === 'products' && (
            <ProductPicker
              value={values.productIds}
              onChange={(productIds) => set({ productIds })}
            />
          )}
          <Fault>{scopeFault}</Fault>
        </div>
        <div className="border-line border-t">
          <SwitchRow
            title="Divulgar no catálogo"
            description={
              isCounterOnly
                ? 'Indisponível para cupons exclusivos do PDV.'
                : 'Mostra um banner com o cupom na vitrine. Com vários, aparece o mais recente.'
            }
            disabled={isCounterOnly}
            checked={!isCounterOnly && values.showInCatalog}
            onCheckedChange={(showInCatalog) => set({ showInCatalog })}
          />
          <Fault className="pb-3">{errors['showInCatalog']}</Fault>
        </div>
      </CardBody>
    </Card>
  );
}
