import { type BannerUpload, countLabel, maxBanners, noRoomForBanner } from '@torvi/contracts';
import { toast } from '@torvi/ui';
import { useState } from 'react';
import { useUploadBanner } from '../../api/catalog.ts';
import { checkCatalogImage } from './catalogImages.ts';
import { bannerDrafts, type IdentityForm } from './identityForm.ts';

/**
 * Uploads banners one after the other and adds them to the end of the list in the form. Unsaved changes to the other
 * banners are kept. The server stores each banner at once, unless it already has the maximum number.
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

    const room = maxBanners - form.get().values.banners.length;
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
        if (!add(await upload.mutateAsync(image))) {
          toast.error(noRoomForBanner);
          break;
        }
        done++;
      }
    } catch {
      // The app shows the error automatically. Banners that were uploaded before the error stay in the list.
    }
    setProgress(undefined);
    if (done > 0) toast.success(done === 1 ? 'Banner adicionado!' : `${done} banners adicionados!`);
  }

  /**
   * Adds an uploaded banner to the form. Returns false if there is no room, because another device has added the last
   * possible banner.
   */
  function add({ banners, banner }: BannerUpload): boolean {
    form.follow({ ...form.get().saved, banners: bannerDrafts(banners) });
    const others = form.get().values.banners.filter(({ id }) => id !== banner.id);
    if (others.length >= maxBanners) return false;
    form.set({ banners: [...others, ...bannerDrafts([banner])] });
    return true;
  }

  return { progress, send };
}
