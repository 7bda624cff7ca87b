import type { FastifyInstance } from 'fastify';
import appConfig from '../../app.config';

/**
 * SHA-256 fingerprint of the certificate that signs development builds for Android. The certificate
 * is the same in all new React Native projects.
 */
const DEVELOPMENT_CERTIFICATE =
  'FA:C6:17:45:DC:09:03:78:6F:B9:ED:E6:2A:96:2B:39:9F:73:48:F0:BB:6F:89:9B:83:32:66:75:91:03:3B:9C';

/**
 * Serves two files that iOS and Android download from the server. With these files, links in mails
 * open the app in place of the browser.
 */
export const serveAppLinkFiles = (app: FastifyInstance) => {
  const { ios = {}, android = {} } = appConfig();
  const appIDs = ios.appleTeamId ? [`${ios.appleTeamId}.${ios.bundleIdentifier}`] : [];
  app.get('/.well-known/apple-app-site-association', async () => ({
    applinks: { details: [{ appIDs, components: [{ '/': '/', '?': { redirectTo: '?*' } }] }] },
  }));
  app.get('/.well-known/assetlinks.json', async () => [
    {
      relation: ['delegate_permission/common.handle_all_urls'],
      target: {
        namespace: 'android_app',
        package_name: android.package,
        sha256_cert_fingerprints: [DEVELOPMENT_CERTIFICATE],
      },
    },
  ]);
};
