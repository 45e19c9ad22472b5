/*
 * Fills the catalogue of a stored demo store, marks it as published and then reserves its slug.
 * The pictures are added while the arguments of `stores.change` are evaluated, so they exist
 * before the store refers to them. The slug step works on the store that `stores.change` returns,
 * so it has to come last.
 */
import { randomUUID } from 'node:crypto';
import { reserveSlug } from '../catalog/catalogUrls.ts';
import type { Db } from '../database/database.ts';
import { type StoredStore, stores } from '../stores/stores.ts';
import { addPicture } from './addPicture.ts';
import { restDay } from './moments.ts';

const banners = [
  { picture: 'banner-trilha', title: 'Coleção Trilha' },
  { picture: 'banner-frete', title: 'Frete grátis acima de R$ 199' },
  { picture: 'banner-treino', title: 'Treino em casa' },
];

/** Publishes the demo store's catalogue, with logo, banners and texts. */
export function openCatalog(db: Db, { id, catalog }: StoredStore) {
  // Spreading `catalog` first keeps the settings that aren't named here and lets the values below
  // it win.
  const online = stores.change(db, id, {
    logoUrl: addPicture(db, id, 'logo-compasso').url,
    catalog: {
      ...catalog,
      isPublished: true,
      theme: 'modern',
      primaryColor: '#0E5A6B',
      accentColor: '#FFC857',
      banners: banners.map(({ picture, title }) => {
        // The banner keeps both the media id and the URL of its picture.
        const { id: mediaId, url: imageUrl } = addPicture(db, id, picture);
        return { id: randomUUID(), imageUrl, mediaId, title, link: null };
      }),
      headline: 'Moda fitness que acompanha seu ritmo',
      description:
        'Leggings, tops e tênis testados em treino de verdade. Prove na loja da Paulista ou peça pelo WhatsApp e receba em casa.',
      instagram: 'compasso.fitness.exemplo',
      website: 'https://loja.example',
      businessHours: [0, 1, 2, 3, 4, 5, 6]
        .filter((weekday) => weekday !== restDay())
        .map((weekday) => ({ weekday, open: '09:00', close: '18:00' })),
      closedMessage: 'Estamos fechados agora. Deixe seu pedido e respondemos assim que abrirmos.',
    },
  });
  // Marks the slug as published, so that no other store can take it.
  reserveSlug(db, online);
}
