/*
 * Holds the fixed content of the partner cards as a read-only table. The integrations page maps
 * over it and draws one section per entry, in the order of the array.
 */
import type { ReactNode } from 'react';
import Camera from '~icons/ph/camera-fill';
import FacebookLogo from '~icons/ph/facebook-logo-fill';
import GoogleLogo from '~icons/ph/google-logo-bold';

/**
 * Everything a card shows comes from these fields; the page adds only the layout.
 */
interface PartnerChannel {
  /**
   * Heading of the card and also its React key, so it must be unique in the table.
   */
  name: string;
  /**
   * Drawn inside a tile that is hidden from screen readers, so the name has to identify the
   * partner by itself.
   */
  icon: ReactNode;
  /** Background classes of the icon, in the partner's brand colours. */
  tileClass: string;
  text: string;
  /**
   * Each text is a React key within its own card. Repeats across cards are fine, as with the
   * product feed entry, but not within one card.
   */
  requirements: readonly string[];
}

/** Platforms that can show the catalogue's products. */
export const partnerChannels: readonly PartnerChannel[] = [
  {
    name: 'Instagram Shopping',
    icon: <Camera />,
    tileClass: 'bg-linear-to-tr from-[#F58529] via-[#DD2A7B] via-55% to-[#8134AF]',
    text: 'Marque produtos nos posts e stories. O cliente toca, vê a foto e o preço e vai direto para o seu catálogo.',
    requirements: [
      'Conta comercial no Instagram',
      'Página do Facebook ligada ao Instagram',
      'Catálogo publicado',
    ],
  },
  {
    name: 'Facebook e anúncios da Meta',
    icon: <FacebookLogo />,
    tileClass: 'bg-[#1877F2]',
    text: 'Seus produtos na aba Loja da sua página e disponíveis para anúncios dinâmicos, sem cadastrar tudo de novo.',
    requirements: [
      'Página do Facebook',
      'Gerenciador de Comércio (Commerce Manager)',
      'Feed de produtos do catálogo',
    ],
  },
  {
    name: 'Google Shopping (Merchant Center)',
    icon: <GoogleLogo />,
    tileClass: 'bg-[#34A853]',
    text: 'Apareça de graça na aba Shopping e no Google Imagens quando alguém procurar o que você vende.',
    requirements: [
      'Conta no Google Merchant Center',
      'Site verificado (seu catálogo)',
      'Feed de produtos do catálogo',
    ],
  },
];
