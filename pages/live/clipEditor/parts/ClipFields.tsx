/*
 * Draws the title, format and places of a clip draft. It holds no state: every change goes out
 * through `onChange` as a full copy of the choices with one part replaced, and is seen once the
 * parent passes that copy back.
 */
import { writeUsed } from '#i18n/languages/writeNumber.ts';
import { Checkbox } from '#ui/choices/Checkbox.tsx';
import { Segmented } from '#ui/choices/Segmented.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import type { ClipDraft } from '../../clips/clipRecords.ts';
import { clipScreensText } from '../../texts/clipScreensText.ts';

/**
 * Used both as the input's limit and in the hint beside it, so the two can't disagree. Spaces at
 * the ends count here, although the editor trims them before publishing.
 */
const longestTitle = 80;

export type ClipChoices = Pick<ClipDraft, 'title' | 'orientation' | 'targets'>;
type Target = keyof ClipDraft['targets'];

interface ClipFieldsProps {
  choices: ClipChoices;
  /** What the clip will be called without a title. */
  defaultTitle: string;
  /** Undefined when it may not be shown in a community. */
  communityName: string | undefined;
  disabled: boolean;
  onChange: (choices: ClipChoices) => void;
}

export function ClipFields({ choices, defaultTitle, communityName, disabled, onChange }: ClipFieldsProps) {
  const { t, locale } = clipScreensText.useTexts();
  const { title, orientation, targets } = choices;
  // Copies the other places along with the changed one; passing only `name` would lose them.
  const target = (name: Target, label: string) => (
    <Checkbox
      label={label}
      checked={targets[name]}
      disabled={disabled}
      onChange={isChosen => onChange({ ...choices, targets: { ...targets, [name]: isChosen } })}
    />
  );
  // The community counts only with a name, since its checkbox is missing without one. If it alone
  // is ticked and `communityName` is undefined, the clip would be shown nowhere and the note
  // appears. The editor applies the same rule when it enables its button.
  const isNowhere = !targets.profile && !targets.feed && !(communityName && targets.community);
  return (
    <>
      <Field label={t('editor.name')} hint={writeUsed(title.length, longestTitle, locale)} disabled={disabled}>
        <TextInput
          value={title}
          maxLength={longestTitle}
          placeholder={defaultTitle}
          onChange={title => onChange({ ...choices, title })}
        />
      </Field>
      <Segmented
        fill
        label={t('editor.format')}
        value={orientation}
        disabled={disabled}
        options={[
          { value: '9:16', label: t('editor.vertical') },
          { value: '16:9', label: t('editor.horizontal') },
        ]}
        onChange={orientation => onChange({ ...choices, orientation })}
      />
      <p className="clips-editor-crop-help" data-wanted={orientation === '9:16'}>
        {t('editor.cropHelp')}
      </p>
      <fieldset>
        <legend>{t('editor.targets')}</legend>
        {target('profile', t('editor.profile'))}
        {target('feed', t('editor.feed'))}
        {communityName && target('community', communityName)}
        {isNowhere && <p role="status">{t('editor.nowhere')}</p>}
      </fieldset>
    </>
  );
}
