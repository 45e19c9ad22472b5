/*
 * Lets the user enter the SKU and the barcode, the latter by typing or with the camera. The button
 * inside the barcode input opens the scanner, whose result is written to the same form value as
 * typed text. In read-only mode both inputs are disabled and the camera button is missing, so the
 * scanner can't be opened from here.
 */
import { IconButton, Input } from '@torvi/ui';
import { useState } from 'react';
import { barcodeField, codeField } from '#core/barcode/codeFields.ts';
import { FormField } from '#core/form/FormField.tsx';
import { TextField } from '#core/form/TextField.tsx';
import Barcode from '~icons/ph/barcode';
import { ProductBarcodeScanner } from '../../scanner/ProductBarcodeScanner.tsx';
import type { ProductFormContext } from '../ProductFormContext.ts';

export function CodeFields({ ctx }: { ctx: ProductFormContext }) {
  const { form, readOnly } = ctx;
  const [isScanning, setScanning] = useState(false);
  return (
    <>
      <TextField
        {...codeField}
        form={form}
        name="code"
        label="Código (SKU)"
        placeholder="Ex.: LEG-001"
        disabled={readOnly}
      />
      <FormField form={form} name="barcode" label="Código de barras">
        {(control) => (
          <Input
            {...control}
            {...barcodeField}
            placeholder="7891234567890"
            disabled={readOnly}
            {...form.text('barcode')}
            trailing={
              !readOnly && (
                <IconButton
                  aria-label="Ler código de barras com a câmera"
                  onClick={() => setScanning(true)}
                >
                  <Barcode />
                </IconButton>
              )
            }
          />
        )}
      </FormField>
      <ProductBarcodeScanner
        open={isScanning}
        onOpenChange={setScanning}
        onDetected={(barcode) => {
          form.set({ barcode });
          // A scan fills the field without the user typing in it and moving on, so the field is
          // marked as left by hand. This lets an error in the scanned code show up.
          form.leave('barcode');
        }}
      />
    </>
  );
}
