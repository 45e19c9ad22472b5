import type { PermissionKey } from '@torvi/contracts';
import type { ComponentType, SVGProps } from 'react';
import ChartBar from '~icons/ph/chart-bar';
import ChartBarFill from '~icons/ph/chart-bar-fill';
import ClipboardText from '~icons/ph/clipboard-text';
import ClipboardTextFill from '~icons/ph/clipboard-text-fill';
import ClockCounterClockwise from '~icons/ph/clock-counter-clockwise';
import ClockCounterClockwiseFill from '~icons/ph/clock-counter-clockwise-fill';
import Factory from '~icons/ph/factory';
import FactoryFill from '~icons/ph/factory-fill';
import GearSix from '~icons/ph/gear-six';
import GearSixFill from '~icons/ph/gear-six-fill';
import GlobeSimple from '~icons/ph/globe-simple';
import GlobeSimpleFill from '~icons/ph/globe-simple-fill';
import House from '~icons/ph/house';
import HouseFill from '~icons/ph/house-fill';
import IdentificationBadge from '~icons/ph/identification-badge';
import IdentificationBadgeFill from '~icons/ph/identification-badge-fill';
import Lightning from '~icons/ph/lightning';
import LightningFill from '~icons/ph/lightning-fill';
import Package from '~icons/ph/package';
import PackageFill from '~icons/ph/package-fill';
import Question from '~icons/ph/question';
import QuestionFill from '~icons/ph/question-fill';
import Receipt from '~icons/ph/receipt';
import ReceiptFill from '~icons/ph/receipt-fill';
import ShoppingCart from '~icons/ph/shopping-cart-simple';
import ShoppingCartFill from '~icons/ph/shopping-cart-simple-fill';
import Sparkle from '~icons/ph/sparkle';
import SparkleFill from '~icons/ph/sparkle-fill';
import Storefront from '~icons/ph/storefront';
import StorefrontFill from '~icons/ph/storefront-fill';
import TShirt from '~icons/ph/t-shirt';
import TShirtFill from '~icons/ph/t-shirt-fill';
import Ticket from '~icons/ph/ticket';
import TicketFill from '~icons/ph/ticket-fill';
import Users from '~icons/ph/users';
import UsersFill from '~icons/ph/users-fill';
import Wallet from '~icons/ph/wallet';
import WalletFill from '~icons/ph/wallet-fill';
import { paths } from './paths.ts';

export type NavIcon = ComponentType<SVGProps<SVGSVGElement>>;

export interface NavItem {
  key: string;
  to: string;
  label: string;
  icon: NavIcon;
  activeIcon: NavIcon;
  /** Permissions of which the user needs at least one. Absent: the item is visible to everyone. */
  perm?: readonly PermissionKey[];
  /** Set for selling, the shop's main task, which stands out in the menu. */
  emphasis?: true;
  badge?: 'orders';
  isNew?: true;
  keywords?: readonly string[];
}

export interface NavSection {
  key: string;
  label: string;
  items: readonly NavItem[];
}

export const NAV_SECTIONS: readonly NavSection[] = [
  {
    key: 'principal',
    label: 'Principal',
    items: [
      {
        key: 'inicio',
        to: paths.home,
        label: 'Início',
        icon: House,
        activeIcon: HouseFill,
        keywords: ['dashboard', 'resumo', 'painel'],
      },
      {
        key: 'vender',
        to: paths.sell,
        label: 'Vender',
        icon: Storefront,
        activeIcon: StorefrontFill,
        perm: ['sales.create'],
        emphasis: true,
        keywords: ['pdv', 'caixa', 'venda', 'balcão'],
      },
      {
        key: 'pedidos',
        to: paths.orders,
        label: 'Pedidos',
        icon: Receipt,
        activeIcon: ReceiptFill,
        perm: ['orders.manage', 'sales.create'],
        badge: 'orders',
        keywords: ['encomendas', 'condicional', 'entregas'],
      },
      {
        key: 'clientes',
        to: paths.customers,
        label: 'Clientes',
        icon: Users,
        activeIcon: UsersFill,
        keywords: ['fiado', 'contatos', 'aniversários'],
      },
    ],
  },
  {
    key: 'produtos',
    label: 'Produtos e estoque',
    items: [
      {
        key: 'produtos',
        to: paths.products,
        label: 'Produtos',
        icon: TShirt,
        activeIcon: TShirtFill,
        keywords: ['itens', 'mercadorias', 'categorias', 'variações'],
      },
      {
        key: 'estoque',
        to: paths.stock,
        label: 'Estoque',
        icon: Package,
        activeIcon: PackageFill,
        perm: ['stock.manage', 'products.manage'],
        keywords: ['reposição', 'cobertura', 'esgotados'],
      },
      {
        key: 'compras',
        to: paths.purchases,
        label: 'Compras',
        icon: ShoppingCart,
        activeIcon: ShoppingCartFill,
        perm: ['purchases.manage'],
        keywords: ['nota fiscal', 'nf-e', 'entrada de mercadoria'],
      },
      {
        key: 'fornecedores',
        to: paths.suppliers,
        label: 'Fornecedores',
        icon: Factory,
        activeIcon: FactoryFill,
        perm: ['purchases.manage'],
        keywords: ['fábrica', 'atacado'],
      },
      {
        key: 'inventario',
        to: paths.stockCounts,
        label: 'Inventário',
        icon: ClipboardText,
        activeIcon: ClipboardTextFill,
        perm: ['inventory.manage'],
        keywords: ['contagem', 'balanço'],
      },
    ],
  },
  {
    key: 'loja',
    label: 'Loja online',
    items: [
      {
        key: 'catalogo',
        to: paths.catalog,
        label: 'Catálogo',
        icon: GlobeSimple,
        activeIcon: GlobeSimpleFill,
        perm: ['catalog.manage'],
        keywords: ['loja online', 'vitrine', 'site'],
      },
      {
        key: 'cupons',
        to: paths.coupons,
        label: 'Cupons',
        icon: Ticket,
        activeIcon: TicketFill,
        perm: ['coupons.manage'],
        keywords: ['desconto', 'promoção'],
      },
      {
        key: 'cobrancas',
        to: paths.charges,
        label: 'Cobranças online',
        icon: Lightning,
        activeIcon: LightningFill,
        perm: ['payments.manage'],
        keywords: ['pix', 'cartão', 'boleto', 'mercado pago', 'asaas'],
      },
    ],
  },
  {
    key: 'gestao',
    label: 'Gestão',
    items: [
      {
        key: 'financas',
        to: paths.finance,
        label: 'Finanças',
        icon: Wallet,
        activeIcon: WalletFill,
        perm: ['finance.view', 'cash.operate'],
        keywords: ['caixa', 'despesas', 'contas'],
      },
      {
        key: 'inteligencia',
        to: paths.intelligence,
        label: 'Inteligência',
        icon: Sparkle,
        activeIcon: SparkleFill,
        perm: ['intelligence.view'],
        isNew: true,
        keywords: ['recomendações', 'matriz', 'previsão'],
      },
      {
        key: 'estatisticas',
        to: paths.statistics,
        label: 'Estatísticas',
        icon: ChartBar,
        activeIcon: ChartBarFill,
        perm: ['reports.view'],
        keywords: ['relatórios', 'gráficos'],
      },
      {
        key: 'historico',
        to: paths.salesHistory,
        label: 'Histórico',
        icon: ClockCounterClockwise,
        activeIcon: ClockCounterClockwiseFill,
        perm: ['sales.create', 'sales.view_all'],
        keywords: ['vendas', 'recibos', 'trocas', 'devoluções', 'trocar ou devolver', 'devolução'],
      },
    ],
  },
  {
    key: 'conta',
    label: 'Conta',
    items: [
      {
        key: 'equipe',
        to: paths.team,
        label: 'Equipe',
        icon: IdentificationBadge,
        activeIcon: IdentificationBadgeFill,
        perm: ['users.manage'],
        keywords: ['usuários', 'vendedores', 'permissões'],
      },
      {
        key: 'configuracoes',
        to: paths.settings,
        label: 'Configurações',
        icon: GearSix,
        activeIcon: GearSixFill,
        keywords: ['ajustes', 'preferências'],
      },
      {
        key: 'ajuda',
        to: paths.help,
        label: 'Ajuda',
        icon: Question,
        activeIcon: QuestionFill,
        keywords: ['suporte', 'dúvidas', 'whatsapp'],
      },
    ],
  },
];

export const NAV_ITEMS: readonly NavItem[] = NAV_SECTIONS.flatMap((section) => section.items);
