/*
 * Builds the settings menu from one catalogue object, without loading or changing anything. Rows
 * that open a sheet over the page take their link from `sheetLinkProps`, while rows that lead to a
 * page of their own go through `SectionRow`, which works out link and title from the section's
 * name. Both end in `Row`, which owns the layout. The texts come from the summary functions or are
 * chosen here from single fields.
 */
import type { CatalogSettings } from '@torvi/contracts';
import { cx, ListGroup, NewBadge, SectionTitle } from '@torvi/ui';
import type { ReactNode } from 'react';
import { Link, type LinkProps } from 'react-router';
import { type CatalogSectionName, paths } from '#core/navigation/paths.ts';
import At from '~icons/ph/at';
import CaretRight from '~icons/ph/caret-right-bold';
import Eye from '~icons/ph/eye';
import Handbag from '~icons/ph/handbag';
import Layout from '~icons/ph/layout';
import LinkSimple from '~icons/ph/link-simple';
import MagnifyingGlass from '~icons/ph/magnifying-glass';
import Palette from '~icons/ph/palette';
import PlugsConnected from '~icons/ph/plugs-connected';
import ShieldCheck from '~icons/ph/shield-check';
import Storefront from '~icons/ph/storefront';
import { catalogSections } from '../sections/catalogSections.tsx';
import {
  customDomainSummary,
  identitySummary,
  socialLinksSummary,
  storeDataSummary,
} from './summaries.ts';
import { sheetLinkProps } from './useCatalogSheet.ts';

/** Lists all settings of the catalogue, each with a summary of its current values. */
export function CatalogSettingsLists({ catalog }: { catalog: CatalogSettings }) {
  const { theme, allowOrders, showPrices, seoTitle, privacyPolicy } = catalog;
  // Any theme other than 'modern' is shown as the classic version, together with the badge that
  // advertises the new one.
  const isModern = theme === 'modern';
  // The SEO title falls back to its hint with `||`, so an empty string is treated like null. For
  // the privacy policy, the row tells only whether there is one, and doesn't show its text.
  return (
    <>
      <ListGroup inset>
        <Row
          link={sheetLinkProps('versao')}
          icon={<Layout />}
          title="Versão do catálogo"
          badge={!isModern && <NewBadge />}
          text="Novo: cupons, banners em carrossel e checkout mais rápido"
          value={<StatusWord isOn={isModern}>{isModern ? 'Novo' : 'Clássico'}</StatusWord>}
        />
        <SectionRow name="dados-da-loja" icon={<Storefront />} text={storeDataSummary(catalog)} />
        <SectionRow
          name="identificacao"
          icon={<Palette />}
          text={identitySummary(catalog)}
          value={<StoreColors catalog={catalog} />}
        />
        <SectionRow
          name="exibicao"
          icon={<Eye />}
          text={
            showPrices
              ? 'Preços, busca, filtros, destaques e ordenação'
              : 'Preços ocultos · busca, filtros e ordenação'
          }
        />
        <Row
          link={sheetLinkProps('pedidos')}
          icon={<Handbag />}
          title="Pedidos"
          text="Pedido mínimo, formas de pagamento e entrega"
          value={<StatusWord isOn={allowOrders}>{allowOrders ? 'Ligado' : 'Desligado'}</StatusWord>}
        />
        <SectionRow name="redes-sociais" icon={<At />} text={socialLinksSummary(catalog)} />
      </ListGroup>
      <SectionTitle className="mt-3 max-lg:px-1">Recursos avançados</SectionTitle>
      <ListGroup inset>
        <SectionRow name="dominio" icon={<LinkSimple />} text={customDomainSummary(catalog)} />
        <SectionRow
          name="integracoes"
          icon={<PlugsConnected />}
          text="Google Shopping, Instagram/Facebook, Meta Pixel e Google Analytics"
        />
        <SectionRow
          name="seo"
          icon={<MagnifyingGlass />}
          text={seoTitle || 'Como sua loja aparece no Google'}
        />
        <SectionRow
          name="privacidade"
          icon={<ShieldCheck />}
          text={privacyPolicy ? 'Personalizada' : 'Não definida. Use o modelo pronto (LGPD)'}
        />
      </ListGroup>
    </>
  );
}

interface RowProps {
  /**
   * Just the props that differ between links. `state` and `preventScrollReset` are optional, and a
   * section's link sets only `to`.
   */
  link: Pick<LinkProps, 'to' | 'state' | 'preventScrollReset'>;
  icon: ReactNode;
  title: string;
  /**
   * May be `false`, which React renders as nothing, so a caller can write a condition with `&&`.
   */
  badge?: ReactNode;
  text: string;
  /**
   * Placed between the text and the arrow without a wrapper, so it must itself keep from
   * shrinking, as `StatusWord` and `StoreColors` do with `shrink-0`.
   */
  value?: ReactNode;
}

/**
 * Link and title are left out because the name determines both. A caller can't pair a section with
 * the wrong title.
 */
interface SectionRowProps extends Omit<RowProps, 'link' | 'title'> {
  name: CatalogSectionName;
}

/**
 * For 'seo', the link is `paths.catalogSection('seo')` and the title is that of
 * `catalogSections.seo`.
 */
const SectionRow = ({ name, ...row }: SectionRowProps) => (
  <Row {...row} link={{ to: paths.catalogSection(name) }} title={catalogSections[name].title} />
);

/**
 * The whole row is one link, so `badge` and `value` must not contain links or buttons: HTML
 * doesn't allow interactive elements inside a link.
 */
function Row({ link, icon, title, badge, text, value }: RowProps) {
  // `min-w-0` lets the text column become narrower than its content, and `wrap-anywhere` breaks
  // long words such as a domain. Without them, a long summary could push the value and the arrow
  // out of the row.
  return (
    <Link
      {...link}
      className="-outline-offset-2 flex min-h-16 items-center gap-3 px-3.5 py-2.5 transition-colors duration-fast hover:bg-surface-2 active:bg-surface-3 lg:gap-3.5 lg:px-5"
    >
      <span aria-hidden="true" className="shrink-0 text-ink-2 [&>svg]:size-5.5">
        {icon}
      </span>
      <span className="min-w-0 grow">
        <span className="flex flex-wrap items-center gap-x-2 gap-y-0.5 font-medium">
          {title}
          {badge}
        </span>
        <span className="block text-caption text-ink-3 text-pretty wrap-anywhere">{text}</span>
      </span>
      {value}
      <CaretRight aria-hidden="true" className="size-4 shrink-0 text-ink-3" />
    </Link>
  );
}

/**
 * The word itself carries the state and the colour only adds to it, so the state doesn't depend on
 * seeing colours.
 */
function StatusWord({ isOn, children }: { isOn: boolean; children: string }) {
  return (
    <span
      className={cx(
        'shrink-0 font-semibold text-micro uppercase tracking-wider',
        isOn ? 'text-primary-strong' : 'text-ink-3',
      )}
    >
      {children}
    </span>
  );
}

/**
 * Hidden from screen readers, because two coloured dots have no text to read out.
 */
function StoreColors({ catalog: { primaryColor, accentColor } }: { catalog: CatalogSettings }) {
  const dot = 'size-5 rounded-full inset-ring inset-ring-line-strong ring-2 ring-surface';
  // The colours are the store's own data, known only at runtime, so they are inline styles and not
  // classes. The negative margin lays the accent dot partly over the primary one.
  return (
    <span aria-hidden="true" className="flex shrink-0">
      <span className={dot} style={{ backgroundColor: primaryColor }} />
      <span className={cx(dot, '-ml-1.75')} style={{ backgroundColor: accentColor }} />
    </span>
  );
}
