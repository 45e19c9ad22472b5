/*
 * Edits the coupon's code and its description. What the user types goes through
 * `sanitizeCouponCode` into the form, which holds both values. Suggestions are derived from the
 * discount, the company's names and the codes already taken; they feed the chips and the button
 * that generates a code. The card itself keeps just a count of the clicks on that button.
 */
import { maxCouponCodeLength, maxCouponTextLength } from '@torvi/contracts';
import { Card, CardBody, CardHeader, Chip, cx, IconButton, Input } from '@torvi/ui';
import { useMemo, useState } from 'react';
import { CountedField } from '#core/form/CountedField.tsx';
import { FormField } from '#core/form/FormField.tsx';
import { useMe } from '#core/session/AuthProvider.tsx';
import ArrowsClockwise from '~icons/ph/arrows-clockwise';
import { sanitizeCouponCode, suggestCouponCodes } from '../shared/couponCode.ts';
import { couponSummary } from '../shared/couponTexts.ts';
import { offerOf } from './couponPreview.ts';
import { discountValueOf } from './couponRequest.ts';
import { largeBox } from './largeField.ts';
import type { CouponFormState } from './useCouponForm.ts';

interface CodeCardProps {
  form: CouponFormState;
  /** Codes of the store's other coupons. */
  taken: readonly string[];
}

/**
 * `taken` is a dependency of the memo below and is compared by identity. The caller must pass the
 * same array until the codes change, or random suggestions would be replaced on each render.
 */
export function CodeCard({ form, taken }: CodeCardProps) {
  const { values, set } = form;
  const { code, discountType } = values;
  const { name, legalName } = useMe().company;
  const value = discountValueOf(values);
  // Memoized, because some suggestions are random and would change whenever another field is edited.
  const suggestions = useMemo(
    () => suggestCouponCodes(discountType, value, [name, legalName], taken),
    [discountType, value, name, legalName, taken],
  );
  // Counts clicks and isn't reset when the suggestions change, so the next click goes on from the
  // same position in the new list.
  const [generated, setGenerated] = useState(0);

  // Goes through the suggestions in turn: with 3 of them, four clicks give the first, second,
  // third and first again. With an empty list the remainder is NaN, nothing is found there, and
  // the code becomes empty. Suggestions enter the form without `sanitizeCouponCode`, here and in
  // the chips, so they must already have the form of a valid code.
  function generate() {
    set({ code: suggestions[generated % suggestions.length] ?? '' });
    setGenerated(generated + 1);
  }

  // The text size has two limits: a code of 14 characters still has the large size, 15 to 22 get
  // the middle one, and 23 or more the smallest. The chips are there only while the code is empty,
  // so they come back when the user clears the field. The placeholder of the description is a
  // summary of the current values; it isn't saved as the description.
  return (
    <Card>
      <CardHeader
        title="Código do cupom"
        subtitle="É o que o cliente digita no carrinho ou informa no caixa."
      />
      <CardBody className="grid grid-cols-1 gap-4 md:grid-cols-2 md:gap-3">
        <div className="grid grid-cols-1 content-start gap-3">
          <FormField
            form={form}
            name="code"
            label="Código"
            required
            hint="Letras e números, sem espaços. Ex.: BEMVINDA10"
          >
            {(control) => (
              <Input
                {...control}
                value={code}
                maxLength={maxCouponCodeLength}
                autoCapitalize="characters"
                autoComplete="off"
                spellCheck={false}
                placeholder="EX.: BEMVINDA10"
                className={cx(
                  largeBox,
                  '[&>input]:font-mono',
                  // Long codes get smaller text, so that they fit into the field.
                  code.length > 22
                    ? '[&>input]:text-caption [&>input]:tracking-tight'
                    : code.length > 14
                      ? '[&>input]:text-input'
                      : '[&>input]:text-heading [&>input]:tracking-wide',
                )}
                onChange={({ target }) => set({ code: sanitizeCouponCode(target.value) })}
                trailing={
                  <IconButton
                    aria-label="Gerar código"
                    title="Gerar código"
                    className="text-primary-strong"
                    onClick={generate}
                  >
                    <ArrowsClockwise />
                  </IconButton>
                }
              />
            )}
          </FormField>
          {code === '' && (
            <div className="flex flex-wrap items-center gap-2">
              <span className="text-label text-ink-3 max-md:w-full">Sugestões:</span>
              {suggestions.map((suggestion) => (
                <Chip
                  key={suggestion}
                  className="font-mono"
                  onClick={() => set({ code: suggestion })}
                >
                  {suggestion}
                </Chip>
              ))}
            </div>
          )}
        </div>
        <CountedField
          form={form}
          name="description"
          label="Descrição (opcional)"
          maxLength={maxCouponTextLength}
          hint="Aparece para você e junto do cupom divulgado."
          placeholder={couponSummary(offerOf(values))}
          className="md:[&_input]:h-14"
        />
      </CardBody>
    </Card>
  );
}
