import type { CatalogSettings } from '@torvi/contracts';
import { toast, useIsDesktop } from '@torvi/ui';
import { useUpdateCatalog } from '../api/catalog.ts';

/** Publishes or unpublishes the catalogue. `isPublished` changes before the server responds. */
export function usePublication(catalog: Pick<CatalogSettings, 'isPublished'>) {
  const isDesktop = useIsDesktop();
  const { mutateAsync, isPending, variables } = useUpdateCatalog();
  const wanted = isPending ? variables.isPublished : undefined;

  async function change(isPublished: boolean, tell: () => void) {
    // The user can press "Desfazer" after leaving the page. Callbacks of `mutate` wouldn't run then, but the promise of
    // `mutateAsync` still resolves. The app shows an error toast automatically.
    const isDone = await mutateAsync({ isPublished }).then(
      () => true,
      () => false,
    );
    if (isDone) tell();
  }

  const publish = () =>
    change(true, () =>
      toast.success('Catálogo publicado!', {
        description: 'Seus clientes já podem acessar pelo link.',
      }),
    );
  const undo = () => change(true, () => toast.success('Catálogo publicado de novo!'));
  const takeDown = () =>
    change(false, () =>
      toast('Catálogo fora do ar', {
        // On phones, the toast would cover the catalogue's URL, and the panel below already says the same.
        description: isDesktop ? 'Os clientes não conseguem mais abrir o link.' : undefined,
        action: { label: 'Desfazer', onClick: undo },
      }),
    );

  return {
    isPublished: wanted ?? catalog.isPublished,
    isChanging: isPending,
    publish,
    takeDown,
  };
}
