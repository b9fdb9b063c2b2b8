import { useState } from 'react';
import { findChanges } from '#core/values/findChanges.ts';
import type { DialogProps } from '#shell/kernel/dialogs.ts';
import { FormDialog } from '#shell/notices/FormDialog.tsx';
import { Checkbox } from '#ui/choices/Checkbox.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { NumberInput } from '#ui/fields/NumberInput.tsx';
import { TextArea } from '#ui/fields/TextArea.tsx';
import { fillThanks, isThanksTemplate, longestBannedWord, longestThanks, mostBannedWords } from '../giftChoices.ts';
import { listGiftOptions } from '../giftOptions.ts';
import type { GiftSettings } from '../giftRecords.ts';
import { giftService } from '../giftService.ts';
import { receivedGiftsText } from '../receivedGiftsText.ts';
import { GiftLookFields } from './GiftLookFields.tsx';
import './GiftChoicesDialog.css';

/** How gifts look and sound in the creator's streams, what nobody should read there, and what givers are told. */
export function GiftChoicesDialog({ settings, onClose }: DialogProps & { settings: GiftSettings }) {
  const { t } = receivedGiftsText.useTexts();
  const [choices, setChoices] = useState(settings);
  const change = (changes: Partial<GiftSettings>) => setChoices(last => ({ ...last, ...changes }));
  // What stands in braces is stored in one form and read in the person's language.
  const name = `{${t('choices.name')}}`;
  const amount = `{${t('choices.amount')}}`;
  const [thanks, setThanks] = useState(fillThanks(settings.autoThankTemplate, name, amount));
  const autoThankTemplate = thanks.trim().replaceAll(name, '{ad}').replaceAll(amount, '{tutar}');
  const isThanks = isThanksTemplate(autoThankTemplate);
  const [banned, setBanned] = useState(settings.bannedWords.join(', '));
  const bannedWords = banned
    .split(/[,\n]/)
    .map(word => word.trim())
    .filter(Boolean);
  const isBannable = bannedWords.length <= mostBannedWords && bannedWords.every(one => one.length <= longestBannedWord);
  return (
    <FormDialog
      title={t('choices')}
      verb={t('choices.save')}
      className="creator-gift-choices"
      isComplete={isThanks && isBannable}
      onSubmit={() =>
        giftService.updateGiftSettings(findChanges(settings, { ...choices, bannedWords, autoThankTemplate }))
      }
      onClose={onClose}
    >
      <GiftLookFields choices={choices} onChange={change} />
      <fieldset>
        <legend>{t('options')}</legend>
        {listGiftOptions(choices).map(({ label, isShown, turned }) => (
          <Checkbox key={label} label={t(label)} checked={isShown} onChange={() => change(turned)} />
        ))}
      </fieldset>
      <Field
        label={t('choices.thanks')}
        hint={t('choices.thanks.hint', { name, amount })}
        error={!isThanks && t('choices.thanks.fault', { name, amount })}
      >
        <TextArea value={thanks} rows={2} maxLength={longestThanks} onChange={setThanks} />
      </Field>
      {autoThankTemplate && (
        <Field label={t('choices.thanks.from')}>
          <NumberInput
            value={choices.autoThankMinKivo}
            min={1}
            onChange={kivo => change({ autoThankMinKivo: kivo ?? 1 })}
          />
        </Field>
      )}
      <Field
        label={t('choices.banned')}
        hint={t('choices.banned.hint')}
        error={!isBannable && t('choices.banned.fault', { most: mostBannedWords, longest: longestBannedWord })}
      >
        <TextArea value={banned} rows={2} onChange={setBanned} />
      </Field>
      <Field label={t('choices.smallest')} hint={t('choices.smallest.hint')}>
        <NumberInput value={choices.minDisplayKivo} min={1} onChange={kivo => change({ minDisplayKivo: kivo ?? 1 })} />
      </Field>
    </FormDialog>
  );
}
