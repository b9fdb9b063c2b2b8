import { type KeyboardEvent, useRef } from 'react';
import { flushSync } from 'react-dom';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { FormDialog } from '#shell/notices/FormDialog.tsx';
import { useUnfinishedForm } from '#shell/notices/unfinishedForms.ts';
import { Checkbox } from '#ui/choices/Checkbox.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { DateTimeField } from '#ui/fields/DateTimeField.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import { checkPollDraft, type PollDraft } from './pollDraft.ts';
import './CreatePollModal.css';

interface CreatePollModalProps {
  channelId: string;
  channelName: string;
  onClose: () => void;
  /** Answers whether the poll is on its way. If not, the person has been told why and keeps what they wrote. */
  onCreate: (poll: PollDraft) => boolean | Promise<boolean>;
}

const fewest = 2;
const most = 10;
const emptyOption = () => ({ id: crypto.randomUUID(), text: '' });

export function CreatePollModal({ channelId, channelName, onClose, onCreate }: CreatePollModalProps) {
  const { t } = useTranslation('common');
  const { t: tCommunity } = useTranslation('community');
  const { values, change, forget } = useUnfinishedForm(`poll in ${channelId}`, () => ({
    question: '',
    options: [emptyOption(), emptyOption()],
    allowMultiple: false,
    closesAt: null as Date | null,
  }));
  const { question, options, allowMultiple, closesAt } = values;
  const list = useRef<HTMLFieldSetElement>(null);
  const texts = options.map(option => option.text.trim()).filter(Boolean);

  function addOption() {
    flushSync(() => change({ options: [...options, emptyOption()] }));
    [...list.current!.querySelectorAll('input')].at(-1)?.focus();
  }
  /** Whoever ends an option with Enter wants to write the next one. In an empty one it publishes the poll. */
  function goOn(event: KeyboardEvent) {
    const { key, target, nativeEvent } = event;
    if (key !== 'Enter' || nativeEvent.isComposing || !(target instanceof HTMLInputElement && target.value)) return;
    const fields = [...list.current!.querySelectorAll('input')];
    const next = fields[fields.indexOf(target) + 1];
    if (!next && fields.length === most) return;
    event.preventDefault();
    if (next) next.focus();
    else addOption();
  }
  async function create() {
    const draft = { question: question.trim(), options: texts, allowMultiple, closesAt: closesAt?.toISOString() };
    const checked = checkPollDraft(draft);
    if (!checked.ok) return checked;
    if (!(await onCreate(checked.data))) return undefined;
    forget();
    return checked;
  }
  return (
    <FormDialog
      kicker={`#${channelName}`}
      title={t('poll.create')}
      className="chat-poll-form"
      verb={t('poll.create')}
      busyVerb={tCommunity('channel.creating')}
      icon="send"
      isComplete={question.trim() !== '' && texts.length >= fewest}
      onSubmit={create}
      onClose={onClose}
    >
      <Field label={t('poll.question')}>
        <TextInput
          data-dialog-initial-focus
          maxLength={240}
          placeholder={t('poll.questionHint')}
          value={question}
          onChange={next => change({ question: next })}
        />
      </Field>
      <fieldset ref={list} onKeyDown={goOn}>
        <legend>{t('poll.options')}</legend>
        {options.map(({ id, text }, at) => {
          const number = at + 1;
          return (
            <TextInput
              key={id}
              maxLength={100}
              aria-label={t('poll.optionNumber', { number })}
              placeholder={t('poll.optionNumber', { number })}
              value={text}
              onChange={next => change({ options: options.with(at, { id, text: next }) })}
              end={
                options.length > fewest && (
                  <IconButton
                    icon="close"
                    size="s"
                    label={t('poll.removeOption', { number })}
                    onClick={() => change({ options: options.toSpliced(at, 1) })}
                  />
                )
              }
            />
          );
        })}
        {options.length < most && (
          <Button kind="quiet" size="s" icon="plus" onClick={addOption}>
            {t('poll.addOption')}
          </Button>
        )}
      </fieldset>
      <Checkbox
        label={t('poll.allowMultiple')}
        checked={allowMultiple}
        onChange={next => change({ allowMultiple: next })}
      />
      <Field label={`${t('poll.closeTime')} (${t('onboarding.optional')})`}>
        <DateTimeField
          value={closesAt}
          placeholder={t('poll.noClose')}
          onChange={next => change({ closesAt: next })}
          onEmpty={() => change({ closesAt: null })}
        />
      </Field>
    </FormDialog>
  );
}
