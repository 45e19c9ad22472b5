/*
 * Draws a miniature phone showing the store's catalogue in the classic or the modern theme, with
 * sample products and prices. `StorePreviewMockup` turns the two store colours into CSS custom
 * properties on the root element, from which everything inside inherits them. It then hands the
 * look to one of two page components, which share the header, banner, categories and sample
 * prices. The drawing holds no state and depends on its props alone.
 */
import { type CatalogTheme, formatMoney } from '@torvi/contracts';
import type { CSSProperties } from 'react';
import MagnifyingGlass from '~icons/ph/magnifying-glass-bold';
import Ticket from '~icons/ph/ticket-fill';
import { darkenUntilContrast, readableTextColor } from '../shared/colors.ts';
import { SampleProduct, sampleProducts } from './SampleProduct.tsx';
import { StorePreviewAvatar } from './StorePreviewAvatar.tsx';
import './mockup.css';

/** Width in pixels at which the phone is drawn. `StorePreview` then scales it. */
export const PREVIEW_BASE_WIDTH = 200;

export interface StoreLook {
  theme: CatalogTheme;
  name: string;
  logoUrl: string | null;
  primary: string;
  accent: string;
  /** Image of the first banner. Null: the catalogue has no banner. */
  bannerUrl: string | null;
  /** Text of the strip with a coupon. Null: no strip. Undefined: a sample text. */
  couponLabel?: string | null | undefined;
}

/** Draws the phone in its original size. `StorePreview` scales it to the available width. */
export function StorePreviewMockup({ primary, accent, ...look }: StoreLook) {
  // Themes other than `classic` get the modern page and its label.
  const isClassic = look.theme === 'classic';
  // Each text colour is derived from the colour behind it, so a store may pick a very light or
  // very dark one. White as primary colour, for instance, needs dark text on it and a darkened ink
  // on white.
  const colors: CSSProperties = {
    '--primary': primary,
    '--on-primary': readableTextColor(primary),
    // For text and icons on white: the primary colour, darkened if it would be hard to read there.
    '--primary-ink': darkenUntilContrast(primary),
    '--accent': accent,
    '--on-accent': readableTextColor(accent),
  };
  // Both pages accept the same props, so the choice can be made once, as a component. Changing the
  // theme mounts the other page anew.
  const Page = isClassic ? ClassicPage : ModernPage;
  // The role `img` presents the phone as one labelled picture. Sample texts such as the checkout
  // button are thus not announced as real controls.
  return (
    <div
      role="img"
      aria-label={isClassic ? 'Prévia do catálogo clássico' : 'Prévia do catálogo novo'}
      data-theme="light"
      className="store-mockup"
      style={colors}
    >
      <span className="notch" />
      <Page primary={primary} accent={accent} {...look} />
    </div>
  );
}

/**
 * Leaves `couponLabel` unused, so the classic phone shows no coupon strip whatever the value.
 */
function ClassicPage(look: StoreLook) {
  return (
    <div className="page classic">
      <Header {...look} />
      <Banner url={look.bannerUrl} />
      <Categories />
      <div className="products">
        {sampleProducts.map((product, index) => (
          <div key={product.outline}>
            <SampleProduct {...product} />
            <i className="name" />
            <b>{samplePrice(index)}</b>
          </div>
        ))}
      </div>
      <div className="checkout">Finalizar pedido</div>
    </div>
  );
}

/**
 * The default replaces only `undefined`. Null passes through and hides the strip, which is why the
 * check below compares with null and not for a falsy value.
 */
function ModernPage({ couponLabel = 'Cupom BEMVINDA10 · 10% OFF', ...look }: StoreLook) {
  return (
    <div className="page modern">
      <Header {...look} />
      {couponLabel !== null && (
        <div className="coupon">
          <Ticket />
          <span className="cut">{couponLabel}</span>
        </div>
      )}
      <Banner url={look.bannerUrl} />
      <div className="dots">
        <i />
        <i />
        <i />
      </div>
      <Categories />
      <div className="products">
        {sampleProducts.map((product, index) => (
          <div key={product.outline}>
            <SampleProduct {...product} />
            {index === 1 && <span className="tag">-20%</span>}
            <i className="name" />
            <b>{samplePrice(index)}</b>
            <span className="add">+</span>
          </div>
        ))}
      </div>
      <div className="bag">
        <span>Ver sacola · 2 itens</span>
        <span>{formatMoney(179_80)}</span>
      </div>
    </div>
  );
}

/**
 * The underscores only group digits. Index 0 gives 8990 and index 3 gives 8990 + 3 * 2000 = 14990.
 * The total in the modern page's bag, 17980, is two pieces at the first price, so the two should
 * change together.
 */
const samplePrice = (index: number) => formatMoney(89_90 + index * 20_00);

/**
 * Needs `primary` as a prop besides the CSS property, because the avatar computes its own text
 * colour from it.
 */
function Header({ name, logoUrl, primary }: StoreLook) {
  return (
    <div className="header">
      <StorePreviewAvatar name={name} logoUrl={logoUrl} primary={primary} className="avatar" />
      <span className="cut">{name}</span>
      <MagnifyingGlass />
    </div>
  );
}

/**
 * The box is rendered even without an image, so a store without a banner still gets this element
 * in its layout.
 */
const Banner = ({ url }: { url: string | null }) => (
  <div className="banner">{url && <img src={url} alt="" />}</div>
);

const Categories = () => (
  <div className="categories">
    <span>Todos</span>
    <span>Blusas</span>
    <span>Calças</span>
  </div>
);
