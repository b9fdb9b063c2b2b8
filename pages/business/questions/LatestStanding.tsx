import type { ReactNode } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Tag } from '#ui/controls/Tag.tsx';
import { useFresh } from '../contract/useFresh.ts';
import { questionInboxClient } from './questionInboxClient.ts';

interface LatestStandingProps {
  organizationId: string;
  questionId: string;
  /** What the list says of the question. */
  children: ReactNode;
}

/** For whoever is about to answer: a colleague may have done so since the list was read. */
export function LatestStanding({ organizationId, questionId, children }: LatestStandingProps) {
  const { t } = useTranslation('questions');
  const answered = useFresh(questionId, () => questionInboxClient.getInbox(organizationId, 'answered', 1));
  const isAnswered = answered.data?.data.questions.some(one => one.questionId === questionId);
  return isAnswered ? <Tag tone="success">{t('state.answered')}</Tag> : children;
}
