import { useState } from 'react';
import { communityStore } from '#communities/joined/communityStore.ts';
import { isUnclear, keepRequestId } from '#core/backend/keepRequestId.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { DialogProps } from '#shell/kernel/dialogs.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { FormDialog } from '#shell/notices/FormDialog.tsx';
import { RadioGroup } from '#ui/choices/RadioGroup.tsx';
import { type CommunityBinding, type CommunityChoice, verifiedCommunityService } from './verifiedCommunityService.ts';

interface ChooseCommunityDialogProps extends DialogProps {
  organizationId: string;
  choice: CommunityChoice;
  /** The one that it has now, which may be somebody else's. */
  current: Pick<CommunityBinding['community'], 'id' | 'name'> | undefined;
  onChosen(): void;
}

const none = 'none';

/** Where the owner of a business says which of their communities belongs to it. */
export function ChooseCommunityDialog({
  organizationId,
  choice: before,
  current,
  onChosen,
  onClose,
}: ChooseCommunityDialogProps) {
  const { t } = useTranslation('businessCommunity');
  const { t: tCommon } = useTranslation('common');
  const { use, userId } = useShell();
  const own = useStoreValue(use(communityStore)).filter(({ ownerId }) => ownerId === userId);
  const [choice, setChoice] = useState(before);
  const [chosen, setChosen] = useState(choice.communityId ?? none);
  const [attempt] = useState(keepRequestId);

  async function choose() {
    const wish = { ...choice, communityId: chosen === none ? null : chosen };
    const answer = await attempt(JSON.stringify(wish), requestId =>
      verifiedCommunityService.setBinding(organizationId, wish, requestId),
    );
    if (answer.ok) return answer;
    const latest = await verifiedCommunityService.getAuthoring(organizationId);
    if (!latest.ok) return answer;
    if (isUnclear(answer) && latest.data.communityId === wish.communityId) return latest;
    // Whoever has been told that somebody else was faster may still choose otherwise.
    setChoice(latest.data);
    return answer;
  }
  return (
    <FormDialog
      size="s"
      title={t('title')}
      verb={tCommon('action.save')}
      topic="choosing"
      isComplete={chosen !== (choice.communityId ?? none)}
      onSubmit={choose}
      onDone={() => {
        onChosen();
        onClose();
      }}
      onClose={onClose}
    >
      <RadioGroup
        label={t('title')}
        value={chosen}
        onChange={setChosen}
        options={[
          ...(current && !own.some(({ id }) => id === current.id)
            ? [{ value: current.id, label: current.name, hint: t('choosing.COMMON_CONTROL_REQUIRED') }]
            : []),
          ...own.map(({ id, name }) => ({ value: id, label: name })),
          { value: none, label: t('choose.none') },
        ]}
      />
    </FormDialog>
  );
}
