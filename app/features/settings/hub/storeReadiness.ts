import { hasAllPermissions, type Membership, normalizeCep } from '@torvi/contracts';
import { paths } from '#core/navigation/paths.ts';
import type { StoreSession } from './groupStatus.ts';

export interface ReadinessItem {
  key: string;
  title: string;
  description: string;
  done: boolean;
  to: string;
}

/** What a new store needs before it can sell everywhere. */
export function storeReadinessItems(
  session: StoreSession & { membership: Membership },
): ReadinessItem[] {
  const { company, catalog, membership } = session;
  const { payment, delivery } = company.settings;
  const { pix, online } = payment;

  const publishing: ReadinessItem = {
    key: 'catalogo',
    title: 'Publique o catálogo online',
    description: 'O cliente escolhe e o pedido chega pronto.',
    done: catalog?.isPublished === true,
    to: paths.catalog,
  };
  return [
    ...(hasAllPermissions(membership.permissions, 'catalog.manage') ? [publishing] : []),
    {
      key: 'pagamento',
      title: 'Receba por Pix ou pelo site',
      description: 'Cadastre a chave Pix ou ligue o pagamento online.',
      done: (pix.enabled && pix.key !== '') || online.enabled,
      to: `${paths.paymentSettings}#pix`,
    },
    {
      key: 'frete',
      title: 'Configure o frete',
      description: 'Entrega própria, Correios ou os dois.',
      done: delivery.localDelivery.enabled || delivery.shipping.enabled,
      to: paths.shippingSettings,
    },
    {
      key: 'logo',
      title: 'Coloque a logo da loja',
      description: 'Aparece no catálogo, no recibo e no menu.',
      done: Boolean(company.logoUrl),
      to: paths.storeSettings,
    },
    {
      key: 'endereco',
      title: 'Cadastre o endereço com CEP',
      description: 'O frete e a retirada usam o endereço da loja.',
      done: Boolean(normalizeCep(company.zipCode) && company.street && company.city),
      to: paths.storeSettings,
    },
  ];
}
