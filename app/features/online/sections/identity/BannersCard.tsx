/*
 * Lists the banners of the identity form and lets the user add, sort, edit and remove them.
 * Sorting, editing and removing put a whole new list into the form through change, whereas picked
 * files go to the batch's send. While the batch reports progress, both buttons that open the file
 * picker are disabled. The form and the batch belong together: IdentitySection creates the batch
 * from the same form.
 */
import { maxBanners } from '@torvi/contracts';
import { Button, Fault, moveItem, SortableList, Spinner } from '@torvi/ui';
import { useRef } from 'react';
import { FileInput } from '#core/form/FileInput.tsx';
import { topLevelField } from '#core/form/useForm.ts';
import { SettingsCard } from '#core/settings/SettingsCard.tsx';
import Images from '~icons/ph/images';
import Plus from '~icons/ph/plus-bold';
import { BannerItem } from './BannerItem.tsx';
import { CATALOG_IMAGE_TYPES } from './catalogImages.ts';
import type { BannerDraft, IdentityForm } from './identityForm.ts';
import type { useBannerBatch } from './useBannerBatch.ts';

interface BannersCardProps {
  form: IdentityForm;
  batch: ReturnType<typeof useBannerBatch>;
}

export function BannersCard({ form, batch: { progress, send } }: BannersCardProps) {
  // Lets two different buttons open the one file input: the small one in the header when there are
  // banners, and the large one when there are none.
  const picker = useRef<HTMLInputElement>(null);
  const { banners } = form.values;
  const openPicker = () => picker.current?.click();
  // An error path may lead to a part of the list, so it is reduced to its top-level field before
  // the comparison. Only the first matching message is shown; without one this is undefined.
  const objection = Object.entries(form.errors).find(
    ([path]) => topLevelField(path) === 'banners',
  )?.[1];

  // Replaces the entire list, so callers must pass all banners, not just the changed one.
  const change = (next: BannerDraft[]) => form.set({ banners: next });
  // Shared by dragging and the arrow buttons. Pressing "up" on the third banner calls move(2, 1).
  const move = (from: number, to: number) => change(moveItem(banners, from, to));

  // Editing, removal and the list's keys go by the banner's id, because its index changes when the
  // list is sorted. The progress text names the file being sent, which is one more than those
  // done: 0 done of 3 reads "1 de 3". Math.min keeps it at "3 de 3" when all 3 are done.
  return (
    <SettingsCard
      title="Banners"
      description={`Destaque coleções, promoções e frete grátis. ${banners.length} de ${maxBanners}.`}
      action={
        banners.length > 0 && (
          <Button
            variant="soft"
            size="sm"
            leftIcon={<Plus />}
            disabled={banners.length >= maxBanners || progress !== undefined}
            onClick={openPicker}
          >
            Adicionar
          </Button>
        )
      }
    >
      <FileInput
        ref={picker}
        accept={CATALOG_IMAGE_TYPES.join()}
        aria-label="Arquivos dos banners"
        multiple
        onPick={send}
      />
      {progress && (
        <p role="status" className="flex items-center gap-2 text-ink-2 text-label">
          <Spinner />
          Enviando {Math.min(progress.done + 1, progress.total)} de {progress.total}...
        </p>
      )}
      {banners.length === 0 ? (
        <button
          type="button"
          disabled={progress !== undefined}
          onClick={openPicker}
          className="grid justify-items-center gap-1 rounded-xl border-2 border-line-strong border-dashed px-4 py-8 text-center transition-colors duration-fast enabled:hover:bg-surface-2 disabled:opacity-45"
        >
          <Images className="size-8 text-primary-strong" />
          <span className="font-semibold">Adicionar banners</span>
          <span className="text-caption text-ink-3">
            Imagens horizontais (1600 × 600 px). Você pode escolher várias de uma vez.
          </span>
        </button>
      ) : (
        <SortableList
          items={banners}
          getKey={({ id }) => id}
          onReorder={move}
          className="grid gap-5"
          renderItem={(banner, { index, handleProps }) => (
            <BannerItem
              banner={banner}
              index={index}
              count={banners.length}
              handleProps={handleProps}
              onMove={(step) => move(index, index + step)}
              onRemove={() => change(banners.filter(({ id }) => id !== banner.id))}
              onChange={(texts) =>
                change(banners.map((one) => (one.id === banner.id ? { ...one, ...texts } : one)))
              }
            />
          )}
        />
      )}
      <Fault>{objection}</Fault>
      <p className="text-caption text-ink-3">
        No catálogo novo, os banners passam em carrossel. Novos banners são salvos na hora; título,
        link, ordem e remoção, ao tocar em Salvar.
      </p>
    </SettingsCard>
  );
}
