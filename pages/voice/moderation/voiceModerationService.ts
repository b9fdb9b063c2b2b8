import type { VoiceModeration } from '#communities/menus/menuServices.ts';
import { ask } from '#core/backend/ask.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { compatibilityHeaders } from '#core/config/apiCompatibility.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';

interface ModeratedParticipant {
  readonly communityId: string;
  readonly channelId: string;
  /** As the media server calls them: for members it is their user id. */
  readonly targetParticipantId: string;
}

export interface VoiceModerationService {
  moderate(whom: ModeratedParticipant, action: VoiceModeration): Promise<ServiceResult>;
}

const moderationFailed = failure('VOICE_MODERATION_FAILED', 'Somebody in a voice room could not be moderated.');

export const createVoiceModerationService = ({
  getClient,
}: Pick<ServiceBackend, 'getClient'>): VoiceModerationService => ({
  moderate: (whom, action) =>
    ask(
      getClient,
      client =>
        client.functions.invoke('livekit-moderation', {
          body: { scope: 'community', ...whom, action },
          headers: compatibilityHeaders(),
        }),
      moderationFailed,
    ),
});

export const voiceModerationService = createVoiceModerationService(serviceBackend);
