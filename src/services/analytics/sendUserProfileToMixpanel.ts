import type { IdAndName, User } from '@/database/tables/jsonColumnContents';
import { analytics } from '@/platform/analytics';

/** Sends the name, role and ranch of the signed-in user to the analytics service Mixpanel. */
export async function setMixpanelUser(user: User, ranch?: IdAndName): Promise<void> {
  const profile = {
    $email: user.email,
    Role: user.roleName,
    'User Name': user.fullName,
    $name: user.fullName,
    'Ranch Name': ranch?.name,
    'Ranch Id': ranch?.id,
  };
  await analytics
    .setMixpanelProfile(String(user.id), profile)
    .catch((error) => console.log('Error in seting mixpanel user', error));
}
