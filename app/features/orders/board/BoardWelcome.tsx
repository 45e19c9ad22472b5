import { whatsappLink } from '@torvi/contracts';
import { Button, EmptyState, IlloChecklist } from '@torvi/ui';
import { useNavigate } from 'react-router';
import { openLink } from '#core/browser/openLink.ts';
import { useShareCatalogLink } from '#core/catalog/useShareCatalogLink.ts';
import { paths } from '#core/navigation/paths.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import ShareNetwork from '~icons/ph/share-network';

/** Explains where orders come from. Shown while the store has no order in progress. */
export function BoardWelcome() {
  const { catalog } = useMe();
  const navigate = useNavigate();
  const share = useShareCatalogLink();
  const managesCatalog = usePermission('catalog.manage');
  const isPublished = catalog?.isPublished === true;
  return (
    <EmptyState
      illustration={<IlloChecklist />}
      title="Nenhum pedido em andamento"
      description={`Os pedidos do seu catálogo online chegam aqui na hora, com aviso sonoro. Você acompanha cada etapa: novo, confirmado, em preparação, pronto e enviado.${isPublished ? ' Divulgue o link para receber os primeiros.' : ''}`}
      actions={
        <>
          {managesCatalog && (
            <Button
              variant={isPublished ? 'outline' : 'primary'}
              onClick={() => navigate(paths.catalog)}
            >
              Configurar catálogo
            </Button>
          )}
          {isPublished && (
            <>
              <Button leftIcon={<ShareNetwork />} onClick={share}>
                Divulgar catálogo
              </Button>
              <Button
                variant="ghost"
                onClick={() =>
                  openLink(
                    whatsappLink(null, `Confira nosso catálogo e faça seu pedido: ${catalog.url}`),
                  )
                }
              >
                Enviar no WhatsApp
              </Button>
            </>
          )}
        </>
      }
    />
  );
}
