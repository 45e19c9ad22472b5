import {
  businessSegments,
  deliveryTypeLabels,
  dreGroupLabels,
  entryOf,
  financeAccountTypeLabels,
  orderStatuses,
  orderStatusMeta,
  paymentMethodLabels,
  paymentProviderLabels,
  priceRoundingLabels,
  recurrenceFrequencyLabels,
  roleLabels,
  shippingRuleEffectLabels,
  shippingRuleScopeLabels,
} from '@torvi/contracts';
import { pixKeyTypeLabels } from '../../payment/pixKey.ts';

type Labels = Readonly<Record<string, string>>;

/** Labels of values that mean the same in every field. */
const usual: Labels = {
  active: 'Ativo',
  disabled: 'Desativado',
  on_confirm: 'Ao confirmar o pedido',
  on_create: 'Ao receber o pedido',
  grid: 'Grade',
  list: 'Lista',
  '58mm': '58 mm',
  '80mm': '80 mm',
  a4: 'A4',
  fixed: 'Taxa fixa',
  zones: 'Por região',
  free: 'Grátis',
  to_agree: 'A combinar',
  percent: 'Percentual',
  free_shipping: 'Frete grátis',
  ...paymentMethodLabels,
  ...paymentProviderLabels,
  ...roleLabels,
};

/** Labels of values whose meaning depends on the field, worded as in that field's form. */
const ofField: Readonly<Record<string, Labels>> = {
  appliesTo: { all: 'Todas', local: 'Entrega própria', shipping: 'Correios' },
  channel: { all: 'Catálogo e PDV', catalog: 'Catálogo', pos: 'PDV' },
  defaultSort: {
    featured: 'Destaques primeiro',
    best_sellers: 'Mais vendidos',
    recent: 'Novidades (mais recentes)',
    price_asc: 'Menor preço',
    price_desc: 'Maior preço',
    name: 'Nome (A a Z)',
  },
  deliveryType: deliveryTypeLabels,
  discountType: { fixed: 'Valor fixo' },
  dreGroup: dreGroupLabels,
  effect: shippingRuleEffectLabels,
  feeMode: { distance: 'Por distância', calculated: 'Calculado' },
  frequency: recurrenceFrequencyLabels,
  keyType: pixKeyTypeLabels,
  marginMode: { sale: 'Sobre a venda', cost: 'Sobre o custo' },
  refund: { cash: 'Em dinheiro', credit: 'Crédito na loja', none: 'Troca por outra peça' },
  rounding: priceRoundingLabels,
  // Coupons and shipping rules both have a field `scope`, with different values.
  scope: {
    ...shippingRuleScopeLabels,
    all: 'Tudo',
    categories: 'Categorias',
    products: 'Produtos',
  },
  segment: Object.fromEntries(businessSegments.map(({ value, label }) => [value, label])),
  services: { pac: 'PAC', sedex: 'SEDEX' },
  status: Object.fromEntries(orderStatuses.map((each) => [each, orderStatusMeta[each].label])),
  theme: { classic: 'Clássico', modern: 'Novo' },
  type: {
    ...financeAccountTypeLabels,
    ...paymentMethodLabels,
    income: 'Receita',
    expense: 'Despesa',
  },
};

/** Returns the label of a stored value. A value without a label, such as a typed text, is returned unchanged. */
export const choiceLabel = (field: string, value: string): string =>
  entryOf(entryOf(ofField, field) ?? {}, value) ?? entryOf(usual, value) ?? value;
