import { storeNameWithNoun } from '@torvi/contracts';
import { toast } from '@torvi/ui';
import { useNavigate } from 'react-router';
import { copyToClipboard } from '../browser/copyToClipboard.ts';
import { shareNatively } from '../browser/shareNatively.ts';
import { paths } from '../navigation/paths.ts';
import { useMe } from '../session/AuthProvider.tsx';
import { usePermission } from '../session/usePermission.ts';

/**
 * Returns a function that shares or copies the link to the online catalogue. If the catalogue isn't published yet, the
 * function shows how to get it published.
 */
export function useShareCatalogLink(): () => Promise<void> {
  const { catalog, company } = useMe();
  const canPublish = usePermission('catalog.manage');
  const navigate = useNavigate();

  return async () => {
    if (!catalog?.isPublished) {
      if (canPublish) {
        toast.info('Seu catálogo ainda não está publicado', {
          description: 'Publique para compartilhar o link com seus clientes.',
        });
        navigate(paths.catalog);
      } else {
        toast.info('O catálogo online ainda não foi publicado', {
          description: 'Fale com o responsável pela loja.',
        });
      }
      return;
    }

    const { url } = catalog;
    // Computers don't get the share sheet, because users there paste the link into a chat that is already open.
    if (matchMedia('(pointer: coarse)').matches) {
      const text = `Confira os produtos da ${storeNameWithNoun(company.name)}:`;
      const outcome = await shareNatively({ title: company.name, text, url });
      if (outcome !== 'unavailable') return;
    }
    if (await copyToClipboard(url)) {
      toast.success('Link do catálogo copiado!', { description: url });
    } else {
      toast.info('Link do seu catálogo', { description: url, duration: 10_000 });
    }
  };
}
