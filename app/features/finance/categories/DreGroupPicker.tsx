/*
 * Lets the user choose an income statement line, or none, in a sheet that is confirmed before
 * anything is reported. The choice stays local until it is submitted; the caller then gets the
 * group, or null for outside the result, and decides about saving and closing. The label helper
 * gives callers the same wording as the options.
 */
import { type DreGroup, dreGroupLabels, dreGroupsByType, type EntryType } from '@torvi/contracts';
import { FormSheet, OptionCards, remountOnOpen } from '@torvi/ui';
import { useState } from 'react';
import {
  dreGroupDescriptions,
  outsideResultDescription,
  outsideResultLabel,
} from './dreGroupTexts.ts';

interface DreGroupPickerProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
  title: string;
  type: EntryType;
  /** Null: the category doesn't count in the income statement. */
  value: DreGroup | null;
  /**
   * Doesn't close the sheet by itself: the caller does that, at once or after saving.
   */
  onPick: (group: DreGroup | null) => void;
  loading?: boolean | undefined;
}

/** Selects the line of the income statement (DRE) in which a category counts. */
export const DreGroupPicker = remountOnOpen(
  ({ open, onOpenChange, title, type, value, onPick, loading = false }: DreGroupPickerProps) => {
    // The option cards need a value for "no line", so 'outside' stands for null while the sheet is
    // open. It is translated back on submit and never reaches the caller.
    const [choice, setChoice] = useState<DreGroup | 'outside'>(value ?? 'outside');
    // Submitting is possible once the choice differs from the current value. With a null value,
    // 'outside' counts as unchanged.
    return (
      <FormSheet
        open={open}
        onOpenChange={onOpenChange}
        title={title}
        description="Escolha como esta categoria entra no resultado do mês."
        cancelLabel="Cancelar"
        submitLabel="Usar esta linha"
        canSubmit={choice !== (value ?? 'outside')}
        isSending={loading}
        onSubmit={() => onPick(choice === 'outside' ? null : choice)}
      >
        <OptionCards<DreGroup | 'outside'>
          aria-label="Linha do DRE"
          columns={1}
          value={choice}
          onChange={setChoice}
          options={[
            ...dreGroupsByType[type].map((group) => ({
              value: group,
              label: dreGroupLabels[group],
              description: dreGroupDescriptions[group],
            })),
            { value: 'outside', label: outsideResultLabel, description: outsideResultDescription },
          ]}
        />
      </FormSheet>
    );
  },
);

export const lineLabel = (group: DreGroup | null) =>
  group ? dreGroupLabels[group] : outsideResultLabel;
