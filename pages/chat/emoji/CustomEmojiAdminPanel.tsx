import { useEffect, useState, useSyncExternalStore } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { Tag } from '#ui/controls/Tag.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import { ConfirmDialog } from '#ui/layers/ConfirmDialog.tsx';
import { Stats } from '#ui/lists/Stats.tsx';
import { ErrorStateCard } from '#ui/notices/ErrorStateCard.tsx';
import { ExpressionForm, ExpressionPanel, OutcomeNotice } from '../expressions/ExpressionPanel.tsx';
import { ImageField } from '../expressions/ImageField.tsx';
import { useOutcome } from '../expressions/useOutcome.ts';
import type { CommunityEmoji } from './communityEmoji.ts';
import { customEmojiService } from './customEmojiService.ts';

interface CustomEmojiAdminPanelProps {
  communityId: string;
  currentUserId: string;
  canManage: boolean;
}

/** The emojis that a community has made for itself. */
export const CustomEmojiAdminPanel = (props: CustomEmojiAdminPanelProps) => (
  <EmojisOfCommunity key={props.communityId} {...props} />
);

function EmojisOfCommunity({ communityId, currentUserId, canManage }: CustomEmojiAdminPanelProps) {
  const { t } = useTranslation('community');
  const { t: common } = useTranslation('common');
  const emojis = useSyncExternalStore(customEmojiService.subscribe, () =>
    customEmojiService.listForManagement(communityId),
  );
  const [isLoading, setLoading] = useState(true);
  const [name, setName] = useState('');
  const [file, setFile] = useState<File>();
  const [isUploading, setUploading] = useState(false);
  const [doomed, setDoomed] = useState<CommunityEmoji>();
  const { outcome, report } = useOutcome();

  // biome-ignore lint/correctness/useExhaustiveDependencies: loads once
  useEffect(() => {
    void report(customEmojiService.listRemote(communityId)).then(() => setLoading(false));
  }, []);

  async function upload(file: File) {
    setUploading(true);
    const emoji = { communityId, name, file, createdBy: currentUserId, canManage };
    if (await report(customEmojiService.add(emoji), t('emoji.uploaded'))) {
      setName('');
      setFile(undefined);
    }
    setUploading(false);
  }
  const isDisabled = ({ moderationStatus }: CommunityEmoji) => moderationStatus === 'disabled';
  const disabled = emojis.filter(isDisabled).length;

  return (
    <ExpressionPanel>
      <ExpressionForm
        title={t('emoji.add')}
        hint={t('emoji.nameHint')}
        action={
          <Button
            kind="primary"
            icon="plus"
            busy={isUploading}
            disabled={!canManage || !name.trim() || !file}
            onClick={() => file && void upload(file)}
          >
            {isUploading ? t('expression.uploading') : t('emoji.upload')}
          </Button>
        }
      >
        <Field label={t('emoji.name')} disabled={!canManage || isUploading}>
          <TextInput value={name} onChange={setName} placeholder="team_wave" />
        </Field>
        <ImageField file={file} onChoose={setFile} disabled={!canManage || isUploading} />
      </ExpressionForm>
      {/* biome-ignore lint/a11y/useSemanticElements: a fieldset is for forms */}
      <div role="group" aria-label={t('emoji.summary')}>
        <Stats
          rows={[
            { label: t('expression.active'), value: emojis.length - disabled },
            { label: common('boolean.disabled'), value: disabled },
            { label: t('expression.total'), value: emojis.length },
          ]}
        />
      </div>
      <OutcomeNotice outcome={outcome} />
      {!emojis.length && (
        <ErrorStateCard
          state="empty"
          icon="smile"
          title={isLoading ? t('emoji.loading') : t('emoji.empty')}
          description={isLoading ? t('emoji.loadingHint') : t('emoji.emptyHint')}
        />
      )}
      <ul className="chat-expression-cards">
        {emojis.map(emoji => (
          <li key={emoji.id} data-disabled={isDisabled(emoji)}>
            <div className="chat-expression-picture">
              <img src={emoji.imageUrl} alt="" decoding="async" />
            </div>
            <div>
              <strong>
                :{emoji.name}:
                <Tag tone={isDisabled(emoji) ? 'neutral' : 'success'}>
                  {isDisabled(emoji) ? common('boolean.disabled') : t('expression.active')}
                </Tag>
              </strong>
              <p>{isDisabled(emoji) ? t('emoji.safetyDisabled') : t('emoji.active')}</p>
            </div>
            <footer>
              <Button
                size="s"
                disabled={!canManage}
                onClick={() =>
                  void report(
                    customEmojiService.setEnabled(communityId, emoji.id, isDisabled(emoji), canManage),
                    isDisabled(emoji) ? t('emoji.enabled') : t('emoji.disabled'),
                  )
                }
              >
                {isDisabled(emoji) ? t('expression.enable') : t('expression.disable')}
              </Button>
              <IconButton
                icon="trash"
                size="s"
                label={t('emoji.deleteLabel', { name: emoji.name })}
                disabled={!canManage}
                onClick={() => setDoomed(emoji)}
              />
            </footer>
          </li>
        ))}
      </ul>
      {doomed && (
        <ConfirmDialog
          open
          tone="danger"
          title={t('emoji.deleteConfirm', { name: doomed.name })}
          body={t('emoji.deleteHint')}
          verb={t('emoji.delete')}
          onClose={() => setDoomed(undefined)}
          onConfirm={async () => {
            const removal = customEmojiService.remove(communityId, doomed.id, canManage);
            if (await report(removal, t('emoji.deleted'))) setDoomed(undefined);
          }}
        />
      )}
    </ExpressionPanel>
  );
}
