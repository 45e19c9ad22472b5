import type { Company, DashboardSummary } from '@torvi/contracts';
import { paths, withQuery } from '#core/navigation/paths.ts';
import {
  delivers,
  type SetupStep,
  takesRemotePayments,
} from '#features/settings/shared/storeSetup.ts';

type Progress = Pick<DashboardSummary, 'productsCount' | 'hasSales' | 'catalogPublished'>;

export function firstSteps(
  { productsCount, hasSales, catalogPublished }: Progress,
  { settings, logoUrl }: Pick<Company, 'settings' | 'logoUrl'>,
): SetupStep[] {
  return [
    {
      key: 'produto',
      title: 'Cadastre o primeiro produto',
      description: 'Com foto, preço e grade de tamanhos.',
      done: productsCount > 0,
      to: paths.newProduct,
    },
    {
      key: 'venda',
      title: 'Faça a primeira venda',
      description: 'Uma venda de teste mostra o caixa por dentro.',
      done: hasSales,
      to: withQuery(paths.sell, { tutorial: '1' }),
    },
    {
      key: 'catalogo',
      title: 'Publique o catálogo online',
      description: 'O cliente escolhe e o pedido chega pronto.',
      done: catalogPublished,
      to: paths.catalog,
    },
    {
      key: 'pagamento',
      title: 'Receba por Pix ou online',
      description: 'Cadastre a chave Pix ou ligue o pagamento online.',
      done: takesRemotePayments(settings),
      to: `${paths.paymentSettings}#pix`,
    },
    {
      key: 'entrega',
      title: 'Configure a entrega',
      description: 'Entrega local, Correios ou os dois.',
      done: delivers(settings),
      to: paths.shippingSettings,
    },
    {
      key: 'logo',
      title: 'Coloque a logo da loja',
      description: 'Aparece no catálogo, no recibo e no menu.',
      done: Boolean(logoUrl),
      to: paths.storeSettings,
    },
  ];
}
