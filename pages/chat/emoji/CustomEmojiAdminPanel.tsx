import { useState, useSyncExternalStore } from 'react';
import { useLoaded } from '#core/loading/useLoaded.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { FormDialog } from '#shell/notices/FormDialog.tsx';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Stats } from '#ui/lists/Stats.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { ExpressionPanel, OutcomeNotice } from '../expressions/ExpressionPanel.tsx';
import { useOutcome } from '../expressions/useOutcome.ts';
import type { CommunityEmoji } from './communityEmoji.ts';
import { customEmojiService } from './customEmojiService.ts';
import { EmojiCard } from './managing/EmojiCard.tsx';
import { EmojiForm } from './managing/EmojiForm.tsx';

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
  const service = useShell().use(customEmojiService);
  const emojis = useSyncExternalStore(service.subscribe, () => service.listForManagement(communityId));
  const reading = useLoaded(communityId, () => service.listRemote(communityId));
  const [doomed, setDoomed] = useState<CommunityEmoji>();
  const { outcome, report } = useOutcome();

  async function add(name: string, file: File): Promise<boolean> {
    const emoji = { communityId, name, file, createdBy: currentUserId, canManage };
    return (await report(service.add(emoji), t('emoji.uploaded'))) !== undefined;
  }
  function toggle({ id, moderationStatus }: CommunityEmoji): void {
    const enabled = moderationStatus === 'disabled';
    const toggled = service.setEnabled(communityId, id, enabled, canManage);
    void report(toggled, enabled ? t('emoji.enabled') : t('emoji.disabled'));
  }
  /** The dialog itself says why it was refused: nobody would read that behind it. */
  async function remove({ id }: CommunityEmoji): Promise<ServiceResult> {
    const removed = await service.remove(communityId, id, canManage);
    if (removed.ok) await report(Promise.resolve(removed), t('emoji.deleted'));
    return removed;
  }

  const disabled = emojis.filter(({ moderationStatus }) => moderationStatus === 'disabled').length;
  return (
    <ExpressionPanel>
      <EmojiForm canManage={canManage} onAdd={add} />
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
      <WhenLoaded
        loaded={reading}
        skeleton={
          !emojis.length && <EmptyRoom scene="shelf" title={t('emoji.loading')} text={t('emoji.loadingHint')} />
        }
      >
        {() => !emojis.length && <EmptyRoom scene="shelf" title={t('emoji.empty')} text={t('emoji.emptyHint')} />}
      </WhenLoaded>
      <ul className="chat-expression-cards">
        {emojis.map(emoji => (
          <EmojiCard
            key={emoji.id}
            emoji={emoji}
            canManage={canManage}
            onToggle={() => toggle(emoji)}
            onDelete={() => setDoomed(emoji)}
          />
        ))}
      </ul>
      {doomed && (
        <FormDialog
          size="s"
          role="alertdialog"
          kind="danger"
          title={t('emoji.deleteConfirm', { name: doomed.name })}
          verb={t('emoji.delete')}
          onClose={() => setDoomed(undefined)}
          onSubmit={() => remove(doomed)}
        >
          <p>{t('emoji.deleteHint')}</p>
        </FormDialog>
      )}
    </ExpressionPanel>
  );
}
