/*
 * Lists the settings pages as fixed data, grouped by topic, and decides which of them a member may
 * see. The search walks the groups and their links, scores the texts of each link against the
 * query and leaves out links that `canSeeSettingsLink` rejects. The group key also selects the
 * status rule in `settingsGroupStatus`. Order is part of the data: links with equal scores appear
 * in the order in which they stand here.
 */
import { hasAnyPermission, type Membership, type PermissionKey } from '@torvi/contracts';
import type { NavIcon } from '#core/navigation/navItems.ts';
import { paths } from '#core/navigation/paths.ts';
import CashRegister from '~icons/ph/cash-register';
import CreditCard from '~icons/ph/credit-card';
import GlobeSimple from '~icons/ph/globe-simple';
import LockKey from '~icons/ph/lock-key';
import Plugs from '~icons/ph/plugs-connected';
import Receipt from '~icons/ph/receipt';
import ShieldCheck from '~icons/ph/shield-check';
import Storefront from '~icons/ph/storefront';
import Tag from '~icons/ph/tag';
import Truck from '~icons/ph/truck';

/**
 * For each query word the search takes the strongest place that holds it: start of a word in the
 * title 6, elsewhere in the title 5, a whole keyword 4, start of a word within a keyword 3, group
 * title 2, description 1. A word found nowhere drops the link. Keywords are split at a comma plus
 * a space and compared as written, while the query is normalized first, so an accented or
 * capitalized keyword would not match.
 */
export interface SettingsLink {
  /**
   * Must be unique across all groups, because the search results put links of different groups in
   * one list and use this as the React key. It is separate from the group key: the link
   * `seguranca` belongs to the group `equipe`.
   */
  key: string;
  /**
   * May end in a fragment that points to a section, such as `#regras` on the shipping page.
   * Several links can therefore lead to one page, so identify a link by its key and not by its
   * path.
   */
  to: string;
  /**
   * The strongest field in the search. It is normalized before the comparison, so accents and
   * capitals are fine here. The matched word can be marked only if normalizing keeps the length of
   * the title.
   */
  title: string;
  /**
   * Matches at any position but counts least, so a word found only here ranks low. "cnpj" is in
   * the description and the keywords of the store page and scores 4, not 1. Search results show
   * this text after the group title.
   */
  description: string;
  /** Further search terms, without accents and separated by commas. */
  keywords: string;
  /** Permissions of which the user needs at least one. Absent: visible to everyone. */
  perms?: readonly PermissionKey[];
  /**
   * Can only be true or absent, as the type does not allow false. It has no effect on the search
   * score. `searchOnly` does: it takes half a point off the total once, however many words the
   * query has. That puts the link behind a normal one with the same score, but still ahead of any
   * normal link with a lower score.
   */
  isNew?: true;
  /** True: the page is listed only in search results, because the menu or another settings page already links to it. */
  searchOnly?: true;
}

/**
 * A group carries no permissions of its own. Visibility is decided link by link, so a member may
 * see only some of its links.
 */
export interface SettingsLinkGroup {
  /**
   * A closed set, so a typing error in the list below does not compile. `settingsGroupStatus` has
   * one case per key and needs a new one whenever a key is added.
   */
  key:
    | 'loja'
    | 'vendas'
    | 'catalogo'
    | 'frete'
    | 'pagamentos'
    | 'precos'
    | 'recibo'
    | 'equipe'
    | 'conta'
    | 'integracoes';
  /**
   * Also searched, which lets a word in it find each visible link of the group. A seller who types
   * "equipe" gets the security page through "Equipe e segurança", although the team page is hidden
   * from them.
   */
  title: string;
  /**
   * Links have no icon of their own, so each search hit shows the icon of its group.
   */
  icon: NavIcon;
  /**
   * The order decides between equal scores, because the sort is stable. For "frete", the rules and
   * the simulator both reach 5.5 and stay in the order given here.
   */
  links: readonly SettingsLink[];
}

/** Settings pages by group, for the settings overview and its search. */
export const settingsLinkGroups: readonly SettingsLinkGroup[] = [
  {
    key: 'loja',
    title: 'Loja',
    icon: Storefront,
    links: [
      {
        key: 'loja',
        to: paths.storeSettings,
        title: 'Dados da loja',
        description: 'Nome, CNPJ, endereço, contatos e logo',
        keywords:
          'nome, cnpj, cpf, endereco, cep, logo, logotipo, whatsapp, telefone, email, razao social, segmento, inscricao estadual',
      },
      {
        key: 'geral',
        to: paths.generalSettings,
        title: 'Geral',
        description: 'Moeda, fuso horário, data, tema e avisos',
        keywords:
          'moeda, idioma, fuso, horario, data, tema, escuro, claro, aparencia, som, ocultar valores, privacidade',
      },
      {
        key: 'produtos',
        to: paths.productSettings,
        title: 'Produtos',
        description: 'Categorias e grade de variações',
        keywords: 'categorias, variacoes, grade, tamanho, cor, numeracao',
        perms: ['products.manage'],
      },
    ],
  },
  {
    key: 'vendas',
    title: 'Vendas e PDV',
    icon: CashRegister,
    links: [
      {
        key: 'vendas',
        to: paths.saleSettings,
        title: 'Pedidos e vendas',
        description: 'Descontos, comissão, estoque e caixa',
        keywords:
          'desconto maximo, comissao, taxa de servico, taxa adicional, estoque negativo, vender sem estoque, cliente obrigatorio, caixa, pdv, grade, lista',
      },
    ],
  },
  {
    key: 'catalogo',
    title: 'Catálogo e loja online',
    icon: GlobeSimple,
    links: [
      {
        key: 'catalogo',
        to: paths.catalog,
        title: 'Catálogo online',
        description: 'Aparência, publicação e pedidos pelo site',
        keywords:
          'loja online, vitrine, site, publicar, link, cores, banner, pedidos online, catalogo',
        perms: ['catalog.manage'],
      },
      {
        key: 'horario',
        to: `${paths.catalogSection('dados-da-loja')}#horario`,
        title: 'Horário de funcionamento',
        description: 'Dias e horas em que a loja atende',
        keywords: 'aberto, fechado, abrir, fechar, dias da semana, intervalo, feriado',
        perms: ['catalog.manage'],
        searchOnly: true,
      },
      {
        key: 'cupons',
        to: paths.coupons,
        title: 'Cupons de desconto',
        description: 'Códigos que valem no catálogo e no balcão',
        keywords: 'cupom, cupons, codigo, desconto, promocao, primeira compra',
        perms: ['coupons.manage'],
        searchOnly: true,
      },
    ],
  },
  {
    key: 'frete',
    title: 'Frete e entrega',
    icon: Truck,
    links: [
      {
        key: 'frete',
        to: paths.shippingSettings,
        title: 'Frete e entrega',
        description: 'Retirada, entrega própria, Correios e regras por região',
        keywords:
          'frete, entrega, retirada, motoboy, correios, pac, sedex, cep, distancia, km, bairro, regiao, frete gratis, embalagem, peso',
        isNew: true,
      },
      {
        key: 'frete-regras',
        to: `${paths.shippingSettings}#regras`,
        title: 'Regras de frete por região',
        description: 'Frete grátis ou com desconto por cidade, estado, CEP ou raio',
        keywords:
          'regras, frete gratis, desconto no frete, cidade, estado, faixa de cep, raio, promocao',
        searchOnly: true,
      },
      {
        key: 'frete-simulador',
        to: `${paths.shippingSettings}#simulador`,
        title: 'Simulador de frete',
        description: 'Veja quanto o cliente paga para um CEP',
        keywords: 'simular, simulador, cotacao, quanto custa, cep',
        searchOnly: true,
      },
    ],
  },
  {
    key: 'pagamentos',
    title: 'Pagamentos',
    icon: CreditCard,
    links: [
      {
        key: 'pagamentos',
        to: paths.paymentSettings,
        title: 'Formas de pagamento e Pix',
        description: 'Formas aceitas, taxas, chave Pix e fiado',
        keywords:
          'pix, chave pix, cartao, debito, credito, taxas, maquininha, fiado, dinheiro, boleto, parcelas, qr code, conta',
      },
      {
        key: 'pagamentos-online',
        to: paths.onlinePaymentSettings,
        title: 'Pagamento online',
        description: 'Pix, cartão e boleto pelo site com Mercado Pago ou Asaas',
        keywords:
          'pagamento online, pix, mercado pago, asaas, cartao, boleto, desconto no pix, webhook, gateway, site, checkout',
        perms: ['payments.manage', 'settings.manage'],
        isNew: true,
      },
      {
        key: 'pagamentos-fiado',
        to: `${paths.paymentSettings}#fiado`,
        title: 'Fiado',
        description: 'Venda para pagar depois, com saldo na ficha do cliente',
        keywords: 'fiado, caderneta, pagar depois, credito do cliente',
        searchOnly: true,
      },
    ],
  },
  {
    key: 'precos',
    title: 'Preços',
    icon: Tag,
    links: [
      {
        key: 'precos',
        to: paths.priceSettings,
        title: 'Formação de preço',
        description: 'Impostos, taxas, comissão, margem e arredondamento',
        keywords:
          'preco, margem, markup, imposto, simples nacional, taxa de cartao, comissao, arredondamento, precificacao, lucro, preco sugerido, parametros de preco',
        isNew: true,
      },
    ],
  },
  {
    key: 'recibo',
    title: 'Recibo e impressão',
    icon: Receipt,
    links: [
      {
        key: 'recibo',
        to: paths.receiptSettings,
        title: 'Meu recibo',
        description: 'Papel, cabeçalho, rodapé e impressão',
        keywords:
          'recibo, impressora, cupom, cabecalho, rodape, 58mm, 80mm, a4, copias, impressao automatica, termica',
      },
    ],
  },
  {
    key: 'equipe',
    title: 'Equipe e segurança',
    icon: ShieldCheck,
    links: [
      {
        key: 'seguranca',
        to: paths.security,
        title: 'Minha conta e segurança',
        description: 'Perfil, senha, verificação em 2 etapas e sessões',
        keywords:
          'senha, 2 etapas, duas etapas, autenticador, sessoes, perfil, celular, email, conta',
      },
      {
        key: 'equipe',
        to: paths.team,
        title: 'Equipe',
        description: 'Pessoas, papéis e permissões',
        keywords: 'usuarios, vendedores, permissoes, convite, gerente, funcionarios',
        perms: ['users.manage'],
      },
      {
        key: 'atividades',
        to: paths.activityLog,
        title: 'Registro de atividades',
        description: 'Quem fez o quê na loja',
        keywords: 'historico, auditoria, quem fez, registro, log, atividades',
        perms: ['audit.view'],
      },
    ],
  },
  {
    key: 'conta',
    title: 'Privacidade e dados',
    icon: LockKey,
    links: [
      {
        key: 'privacidade',
        to: paths.privacySettings,
        title: 'Privacidade e dados',
        description: 'Acesso do suporte, cópia dos dados e exclusão',
        keywords: 'lgpd, suporte, baixar dados, excluir loja, exclusao, privacidade, dados',
        perms: ['settings.manage'],
      },
      {
        key: 'exportar',
        to: paths.exports,
        title: 'Exportar relatórios',
        description: 'Planilhas em Excel, PDF e CSV',
        keywords: 'excel, pdf, csv, planilha, relatorios, exportacao, exportar',
        perms: ['data.export'],
      },
    ],
  },
  {
    key: 'integracoes',
    title: 'Integrações',
    icon: Plugs,
    links: [
      {
        key: 'integracoes',
        to: paths.integrations,
        title: 'Integrar com parceiros',
        description: 'Instagram, Facebook e Google Shopping',
        keywords:
          'instagram, facebook, google shopping, meta, merchant, feed, integracoes, anuncios',
        perms: ['catalog.manage'],
      },
    ],
  },
];

/**
 * One of the listed permissions is enough: the online payment page opens for `payments.manage` or
 * `settings.manage`. The role is not looked at, only the permissions. An empty `perms` array
 * differs from an absent one: it is truthy, so the permission check still runs. To show a link to
 * everyone, leave the field out.
 */
export const canSeeSettingsLink = ({ perms }: SettingsLink, { permissions }: Membership): boolean =>
  !perms || hasAnyPermission(permissions, perms);
