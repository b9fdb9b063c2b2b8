import { useEffect, useState } from 'react';
import { createCopyTable, formatCopy } from '#i18n/copy/copyTable.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Checkbox } from '#ui/choices/Checkbox.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Tag } from '#ui/controls/Tag.tsx';
import { Dialog } from '#ui/layers/Dialog.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { ErrorRetryCard } from '#ui/notices/ErrorStateCard.tsx';
import { type CommunityRule, communityRulesService } from '../guidelines/communityRulesService.ts';
import { type CommunityEntrance, communityMembershipService } from './communityMembershipService.ts';
import './JoinDialog.css';

interface JoinDialogProps {
  communityId: string;
  /** Takes the version that was accepted. Answers whether the person is in. */
  onJoin: (acceptedRulesVersion: string | null) => Promise<boolean>;
  onClose: () => void;
}

type Entrance = CommunityEntrance & { rules: readonly CommunityRule[] };

/** Shows what a community asks of its members before somebody becomes one. */
export function JoinDialog({ communityId, onJoin, onClose }: JoinDialogProps) {
  const { t, locale } = useTranslation('common');
  const copy = joinCopy(locale);
  const [attempt, setAttempt] = useState(0);
  const [entrance, setEntrance] = useState<Entrance | 'failed' | null>(null);
  const [isAccepted, setAccepted] = useState(false);
  const [isJoining, setJoining] = useState(false);

  // biome-ignore lint/correctness/useExhaustiveDependencies: each attempt reads anew
  useEffect(() => {
    let isOver = false;
    setEntrance(null);
    void readEntrance(communityId).then(found => {
      if (!isOver) setEntrance(found ?? 'failed');
    });
    return () => {
      isOver = true;
    };
  }, [communityId, attempt]);

  if (entrance === null || entrance === 'failed') {
    return (
      <Dialog open title={t('address.join')} onClose={onClose}>
        {entrance ? <ErrorRetryCard onRetry={() => setAttempt(attempt + 1)} /> : <Skeleton shape="line" rows={4} />}
      </Dialog>
    );
  }
  const { name, description, rules, rulesVersion } = entrance;

  async function join() {
    setJoining(true);
    const isIn = await onJoin(rulesVersion);
    setJoining(false);
    if (isIn) onClose();
  }
  const actions = (
    <>
      <Button onClick={onClose}>{t('action.cancel')}</Button>
      <Button kind="primary" busy={isJoining} disabled={rulesVersion !== null && !isAccepted} onClick={join}>
        {t('address.join')}
      </Button>
    </>
  );
  return (
    <Dialog
      open
      title={formatCopy(copy.joinTitle, { name })}
      description={description}
      onClose={onClose}
      actions={actions}
    >
      {rulesVersion !== null && (
        <>
          <h3 className="communities-join-heading">{copy.rules}</h3>
          <ol className="communities-join-rules">
            {rules.map(({ id, title, body, required }) => (
              <li key={id}>
                <strong>{title}</strong> {required && <Tag>{copy.rulesRequired}</Tag>}
                <p>{body}</p>
              </li>
            ))}
          </ol>
          <Checkbox checked={isAccepted} disabled={isJoining} onChange={setAccepted} label={copy.rulesAccept} />
        </>
      )}
    </Dialog>
  );
}

async function readEntrance(communityId: string): Promise<Entrance | undefined> {
  const [entrance, published] = await Promise.all([
    communityMembershipService.readEntrance(communityId),
    communityRulesService.loadPublishedRules(communityId),
  ]);
  return entrance.ok && published.ok ? { ...entrance.data, rules: published.rules } : undefined;
}

const joinCopy = createCopyTable({
  joinTitle: [
    ...([
      'Join {name}',
      '{name} topluluğuna katıl',
      '{name} beitreten',
      'Rejoindre {name}',
      'Unirse a {name}',
    ] as const),
    ...([
      'Unisciti a {name}',
      'Entrar em {name}',
      'Deelnemen aan {name}',
      'Dołącz do: {name}',
      'Вступить: {name}',
    ] as const),
  ],
  rules: [
    ...(['House rules', 'Kurallar', 'Regeln', 'Les règles', 'Normas'] as const),
    ...(['Le regole', 'Regras', 'Huisregels', 'Zasady', 'Правила'] as const),
  ],
  rulesRequired: [
    ...(['Required', 'Zorunlu', 'Pflicht', 'Obligatoire', 'Obligatoria'] as const),
    ...(['Obbligatoria', 'Obrigatória', 'Verplicht', 'Obowiązkowa', 'Обязательно'] as const),
  ],
  rulesAccept: [
    'I accept these rules.',
    'Bu kuralları kabul ediyorum.',
    'Ich nehme diese Regeln an.',
    'J’accepte ces règles.',
    'Acepto estas normas.',
    'Accetto queste regole.',
    'Aceito estas regras.',
    'Ik ga akkoord met deze regels.',
    'Akceptuję te zasady.',
    'Я принимаю эти правила.',
  ],
});
