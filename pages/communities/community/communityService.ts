import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import type { CreateCommunityInput, UpdateCommunitySettingsInput } from './communityDetails.ts';
import { storeCommunity } from './create/storeCommunity.ts';
import { updateCommunitySettings } from './settings/updateCommunitySettings.ts';

export const createCommunityService = (backend: ServiceBackend) => ({
  createCommunity: (input: CreateCommunityInput) => storeCommunity(backend, input),
  updateCommunitySettings: (input: UpdateCommunitySettingsInput) => updateCommunitySettings(backend, input),
});

export const communityService = createCommunityService(serviceBackend);
