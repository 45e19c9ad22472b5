import { countLabel, maxBanners, noRoomForBanner } from '@torvi/contracts';
import { toast } from '@torvi/ui';
import { useState } from 'react';
import { useUploadBanner } from '../../api/catalog.ts';
import { checkCatalogImage } from './catalogImages.ts';
import type { IdentityForm } from './identityForm.ts';

/**
 * Sends banners one after the other. Each is stored at once, and the form takes it over from the catalogue,
 * behind what the user has changed in the others.
 */
export function useBannerBatch(form: IdentityForm) {
  const upload = useUploadBanner();
  const [progress, setProgress] = useState<{ done: number; total: number }>();

  async function send(picked: readonly File[]) {
    const objection = picked.map(checkCatalogImage).find(Boolean);
    if (objection) {
      toast.error(objection);
      return;
    }

    // One that was removed keeps its place until that is saved.
    const { values, saved } = form.get();
    const room = maxBanners - Math.max(values.banners.length, saved.banners.length);
    if (room <= 0) {
      toast.error(noRoomForBanner);
      return;
    }
    if (picked.length > room) {
      toast(
        `Só há lugar para mais ${countLabel(room, 'banner', 'banners')}. O resto fica de fora.`,
      );
    }

    const images = picked.slice(0, room);
    let done = 0;
    try {
      for (const image of images) {
        setProgress({ done, total: images.length });
        await upload.mutateAsync(image);
        done++;
      }
    } catch {
      // The failure is told by itself. Those before it stay.
    }
    setProgress(undefined);
    if (done > 0) toast.success(done === 1 ? 'Banner adicionado!' : `${done} banners adicionados!`);
  }

  return { progress, send };
}
