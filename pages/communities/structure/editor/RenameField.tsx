import { useEffect, useEffectEvent, useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { Form } from '#ui/fields/Form.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import { addLayer } from '#ui/surroundings/layerStack.ts';

interface RenameFieldProps {
  name: string;
  /** With the new name, or without one when the person has changed their mind. */
  onDone(name?: string): void;
}

/** Takes the place of a name while somebody writes a new one. Enter saves it, Escape leaves it as it was. */
export function RenameField({ name, onDone }: RenameFieldProps) {
  const { t } = useTranslation('community');
  const { t: tCommon } = useTranslation('common');
  const [draft, setDraft] = useState(name);
  const cancel = useEffectEvent(() => onDone());
  useEffect(() => addLayer(() => cancel()), []);
  const next = draft.trim();
  return (
    <Form
      onSubmit={event => {
        event.preventDefault();
        if (next) onDone(next);
      }}
    >
      <TextInput
        autoFocus
        maxLength={80}
        aria-label={t('category.renameName', { name })}
        value={draft}
        onChange={setDraft}
        onFocus={event => event.target.select()}
      />
      <IconButton type="submit" icon="check" size="s" label={tCommon('action.save')} disabled={!next} />
    </Form>
  );
}
