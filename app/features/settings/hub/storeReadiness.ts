/*
 * Turns the company, catalogue and membership of a session into an ordered checklist of setup
 * steps. Each step joins fixed texts, a link to the page where the work is done and a `done` flag
 * worked out from the session. No progress is stored, so a step counts as open again once the data
 * behind it is gone.
 */
import { hasAllPermissions, type Membership, normalizeCep } from '@torvi/contracts';
import { paths } from '#core/navigation/paths.ts';
import { delivers, type SetupStep, takesRemotePayments } from '../shared/storeSetup.ts';
import type { StoreSession } from './groupStatus.ts';

/** Returns the setup steps of a new store, and whether each is done. */
export function storeReadinessItems(
  session: StoreSession & { membership: Membership },
): SetupStep[] {
  const { company, catalog, membership } = session;

  // A missing catalogue gives `undefined`, which `=== true` turns into `false`, so `done` stays a
  // real boolean.
  const publishing: SetupStep = {
    key: 'catalogo',
    title: 'Publique o catálogo online',
    description: 'O cliente escolhe e o pedido chega pronto.',
    done: catalog?.isPublished === true,
    to: paths.catalog,
  };
  // The array order is the order of the steps. Without the `catalog.manage` permission an empty
  // array is spread, which leaves no gap: the user gets four steps instead of five.
  return [
    ...(hasAllPermissions(membership.permissions, 'catalog.manage') ? [publishing] : []),
    {
      key: 'pagamento',
      title: 'Receba por Pix ou pelo site',
      description: 'Cadastre a chave Pix ou ligue o pagamento online.',
      done: takesRemotePayments(company.settings),
      to: `${paths.paymentSettings}#pix`,
    },
    {
      key: 'frete',
      title: 'Configure o frete',
      description: 'Entrega própria, Correios ou os dois.',
      done: delivers(company.settings),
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
