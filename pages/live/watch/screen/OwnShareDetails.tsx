import { type SubmitEvent, useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { pushFailure } from '#shell/notices/socialError.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { Form } from '#ui/fields/Form.tsx';
import { Select } from '#ui/fields/Select.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import { liveShareCategories } from '../../shares/liveScreenShareLiveness.ts';
import { liveScreenShareService } from '../../shares/liveScreenShareService.ts';
import type { LiveShareSession } from '../../shares/liveShare.ts';
import { liveNowText } from '../../texts/liveNowText.ts';
import './OwnShareDetails.css';

const longestTitle = 160;

/** Lets whoever shares a screen say what they show, so that others find it. */
export function OwnShareDetails({ session }: { session: LiveShareSession }) {
  const { t } = liveNowText.useTexts();
  const { t: tCommon } = useTranslation('common');
  const { t: tEvents } = useTranslation('events');
  // What is being written stays, whatever arrives meanwhile.
  const [edited, setEdited] = useState<Partial<Pick<LiveShareSession, 'title' | 'category'>>>({});
  const [isSaving, setSaving] = useState(false);
  const { title, category } = { ...session, ...edited };
  const isChanged = title.trim() !== session.title || category !== session.category;

  async function save(event: SubmitEvent) {
    event.preventDefault();
    setSaving(true);
    const answer = await liveScreenShareService.updateLiveShareMetadata(session.id, { title: title.trim(), category });
    setSaving(false);
    if (!answer.ok) pushFailure(answer.error);
  }
  return (
    <Form className="live-own-details" onSubmit={event => void save(event)}>
      <Field label={tEvents('field.title')}>
        <TextInput
          maxLength={longestTitle}
          value={title}
          onChange={next => setEdited(last => ({ ...last, title: next }))}
        />
      </Field>
      <Field label={t('filter.category')}>
        <Select
          options={liveShareCategories.map(value => ({ value, label: t(`category.${value}`) }))}
          value={category}
          onChange={next => setEdited(last => ({ ...last, category: next }))}
        />
      </Field>
      <Button type="submit" busy={isSaving} disabled={!isChanged || !title.trim()}>
        {tCommon('action.save')}
      </Button>
    </Form>
  );
}
