import { createTranslator } from '#i18n/translation/createTranslator.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { add } from '#shell/kernel/slot.ts';
import { type OperatorDesk, operatorDesks } from '../center/operatorDesks.ts';

const admit: OperatorDesk['admit'] = async () => (await import('./admitToPrograms.ts')).admitToPrograms();

type DeskKey =
  | 'creatorApplications'
  | 'programApplications'
  | 'programNegotiations'
  | 'programSocialVerification'
  | 'programContracts';

const loadSend = async () => (await import('./sendProgramChange.ts')).sendProgramChange;

const desk = (key: DeskKey, rest: Pick<OperatorDesk, 'icon' | 'load' | 'loadSend' | 'readWaiting'>): OperatorDesk => ({
  namespace: 'programs',
  key,
  group: 'programs',
  admit,
  doubtWords: {
    doubt: 'doubt.programs',
    unclear: 'unclear.programs',
    again: 'again.programs',
  },
  ...rest,
  label: locale => createTranslator('programs', locale)(`desk.${key}`),
});

export const feature: Feature = {
  name: 'operatorPrograms',
  adds: [
    add(
      operatorDesks,
      50,
      desk('creatorApplications', {
        icon: 'broadcast',
        load: async () => (await import('./creators/CreatorDesk.tsx')).CreatorDesk,
        loadSend: async () => (await import('./creators/creatorReviews.ts')).sendCreatorDecision,
        readWaiting: async () => (await import('./readWaiting.ts')).readWaitingCreators(),
      }),
    ),
    add(
      operatorDesks,
      60,
      desk('programApplications', {
        icon: 'eye',
        load: async () => (await import('./partners/ApplicationDesk.tsx')).ApplicationDesk,
        loadSend,
        readWaiting: async () => (await import('./readWaiting.ts')).readWaitingPartners(),
      }),
    ),
    add(
      operatorDesks,
      70,
      desk('programNegotiations', {
        icon: 'chatCircleDots',
        load: async () => (await import('./partners/NegotiationDesk.tsx')).NegotiationDesk,
        loadSend,
      }),
    ),
    add(
      operatorDesks,
      72,
      desk('programSocialVerification', {
        icon: 'lock',
        load: async () => (await import('./partners/VerificationDesk.tsx')).VerificationDesk,
        loadSend,
        readWaiting: async () => (await import('./readWaiting.ts')).readWaitingAccounts(),
      }),
    ),
    add(
      operatorDesks,
      74,
      desk('programContracts', {
        icon: 'paperclip',
        load: async () => (await import('./partners/AgreementDesk.tsx')).AgreementDesk,
        loadSend,
        readWaiting: async () => (await import('./readWaiting.ts')).readWaitingAgreements(),
      }),
    ),
  ],
};
