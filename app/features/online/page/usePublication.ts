import type { CatalogSettings } from '@torvi/contracts';
import { toast, useIsDesktop } from '@torvi/ui';
import { useUpdateCatalog } from '../api/catalog.ts';

/** Whether customers can open the catalogue, and the switch for it, which moves before the answer is there. */
export function usePublication(catalog: Pick<CatalogSettings, 'isPublished'>) {
  const isDesktop = useIsDesktop();
  const { mutateAsync, isPending, variables } = useUpdateCatalog();
  const wanted = isPending ? variables.isPublished : undefined;

  async function change(isPublished: boolean, tell: () => void) {
    // Not through the callbacks of `mutate`, which end with the page: "Desfazer" may be pressed later. What
    // fails is told by itself.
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
        // On phones the toast would cover the address, and the panel under it says the same.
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
