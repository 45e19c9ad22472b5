/** All permissions that a member can have, grouped as on the page for editing a member's access. */
export const permissionGroups = [
  {
    key: 'sales',
    label: 'Vendas',
    permissions: [
      {
        key: 'sales.create',
        label: 'Registrar vendas (PDV)',
        description: 'Acessar a tela Vender e finalizar vendas.',
      },
      {
        key: 'sales.view_all',
        label: 'Ver vendas de toda a equipe',
        description: 'Sem esta permissão, vê apenas as próprias vendas.',
      },
      {
        key: 'sales.cancel',
        label: 'Cancelar vendas',
        description: 'Cancelar vendas concluídas (devolve o estoque).',
      },
      {
        key: 'sales.discount',
        label: 'Dar descontos',
        description: 'Limitado pelo desconto máximo definido.',
      },
      {
        key: 'sales.change_price',
        label: 'Alterar preço no carrinho',
        description: 'Mudar o preço unitário durante a venda.',
      },
      {
        key: 'cash.operate',
        label: 'Operar o caixa',
        description: 'Abrir, fechar e registrar sangrias/suprimentos.',
      },
    ],
  },
  {
    key: 'orders',
    label: 'Pedidos',
    permissions: [
      {
        key: 'orders.manage',
        label: 'Gerenciar pedidos',
        description: 'Aceitar pedidos do catálogo e alterar status.',
      },
    ],
  },
  {
    key: 'products',
    label: 'Produtos e estoque',
    permissions: [
      {
        key: 'products.manage',
        label: 'Cadastrar e editar produtos',
        description: 'Inclui categorias e variações.',
      },
      {
        key: 'products.view_cost',
        label: 'Ver custo e lucro',
        description: 'Exibe preço de custo e margens.',
      },
      {
        key: 'stock.manage',
        label: 'Movimentar estoque',
        description: 'Entradas, saídas e ajustes de estoque.',
      },
      {
        key: 'purchases.manage',
        label: 'Compras e fornecedores',
        description: 'Registrar compras, importar NF-e e receber mercadoria.',
      },
      {
        key: 'inventory.manage',
        label: 'Inventário',
        description: 'Abrir contagens de estoque e aplicar os ajustes.',
      },
    ],
  },
  {
    key: 'customers',
    label: 'Clientes',
    permissions: [
      {
        key: 'customers.manage',
        label: 'Cadastrar e editar clientes',
        description: 'Inclui importar contatos.',
      },
      {
        key: 'customers.fiado',
        label: 'Fiado e recebimentos',
        description: 'Vender fiado e registrar pagamentos de clientes.',
      },
    ],
  },
  {
    key: 'store',
    label: 'Loja online',
    permissions: [
      {
        key: 'catalog.manage',
        label: 'Configurar catálogo online',
        description: 'Aparência, publicação e pedidos online.',
      },
      {
        key: 'coupons.manage',
        label: 'Gerenciar cupons',
        description: 'Criar e desativar cupons de desconto.',
      },
      {
        key: 'payments.manage',
        label: 'Pagamentos online',
        description: 'Conectar Mercado Pago ou Asaas e ver cobranças do site.',
      },
    ],
  },
  {
    key: 'finance',
    label: 'Finanças e relatórios',
    permissions: [
      {
        key: 'finance.view',
        label: 'Ver finanças',
        description: 'Fluxo de caixa, contas a pagar e a receber.',
      },
      {
        key: 'finance.manage',
        label: 'Lançar finanças',
        description: 'Criar, editar e baixar lançamentos.',
      },
      {
        key: 'reports.view',
        label: 'Ver estatísticas',
        description: 'Faturamento, ranking de clientes e vendedores.',
      },
      {
        key: 'intelligence.view',
        label: 'Ver inteligência',
        description: 'Recomendações, matriz de produtos e previsão de estoque.',
      },
      {
        key: 'data.export',
        label: 'Exportar relatórios',
        description: 'Baixar planilhas e PDFs.',
      },
    ],
  },
  {
    key: 'admin',
    label: 'Administração',
    permissions: [
      {
        key: 'users.manage',
        label: 'Gerenciar usuários',
        description: 'Convidar pessoas e definir permissões.',
      },
      {
        key: 'settings.manage',
        label: 'Alterar configurações',
        description: 'Dados da loja, recibo, pagamentos e entregas.',
      },
      {
        key: 'audit.view',
        label: 'Ver registro de atividades',
        description: 'Auditoria de tudo o que foi feito na loja.',
      },
    ],
  },
] as const;

/**
 * Union of the keys of all permissions, read from the groups: any group, its permissions, any one
 * of them, its `key`. This depends on the `as const` above. Without it, each key would widen to
 * `string` and a misspelt permission would compile. A permission added to a group joins the type
 * by itself, and removing one turns its typed uses elsewhere into compile errors. Keys of groups,
 * such as 'sales', aren't part of it.
 */
export type PermissionKey = (typeof permissionGroups)[number]['permissions'][number]['key'];

/**
 * The same keys as a list at run time, where the type no longer exists. They keep the order of the
 * groups, from 'sales.create' to 'audit.view'. The part before the dot doesn't tell the group:
 * 'cash.operate' stands among the sales permissions. Nothing removes duplicates, so a key must
 * appear in one group only. `readonly` stops changes at compile time, which matters because all
 * importers share this one array.
 */
export const permissionKeys: readonly PermissionKey[] = permissionGroups.flatMap((group) =>
  group.permissions.map((permission) => permission.key),
);

/** Returns the name of a permission. Unknown keys are returned unchanged. */
export function permissionLabel(wanted: string): string {
  // The type argument widens the entries to plain strings. Each group has its own literal types,
  // and with those the callback would have to return one common type for all groups. Only
  // permissions are gathered, so the key of a group isn't found: 'finance' comes back as
  // 'finance', not as the group's label.
  const permissions = permissionGroups.flatMap<{ key: string; label: string }>(
    (group) => group.permissions,
  );
  // For 'cash.operate' this gives 'Operar o caixa'. A key that no group has, such as one stored
  // before it was removed from the list, finds nothing, and the fallback shows the key itself
  // instead of an empty label. This is why the parameter is a `string` and not a `PermissionKey`.
  return permissions.find(({ key }) => key === wanted)?.label ?? wanted;
}
