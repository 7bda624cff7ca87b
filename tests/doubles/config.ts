import type { Settings } from '../../app.config';
import { hardware } from '../hardware';

export const config: Settings = {
  ENVIRONMENT: 'test',
  get API_URL() {
    // Asked before each request.
    if (!hardware.step()) throw new Error('The application has been killed');
    return hardware.current.apiUrl;
  },
  ORGANIZATION_NAME: 'Ranch Records',
  REQUEST_ORIGIN: 'Mobile',
  ANDROID_VERSION_NAME: '1.0.0',
  IOS_VERSION_NAME: '1.0.0',
  MIXPANEL_TOKEN: '',
  MIXPANEL_URL: '',
  FIREBASE_MEASUREMENT_ID: '',
  FIREBASE_MEASUREMENT_SECRET: '',
  FIREBASE_MEASUREMENT_URL: '',
  ONE_SIGNAL_API_KEY: '',
  MAPBOX_SECRET_TOKEN: '',
  SENTRY_DSN: '',
  APP_FLYER_KEY: '',
  APP_FLYER_APP_ID: '',
  RESET_PASSWORD_DEEP_LINK_URI: '',
  WORKER_SIGNUP_DEEP_LINK_URI: '',
  PRIVACY_POLICY_URL: '',
  ITUNES_LINK: '',
  PASTURE_TUTORIAL_URL: '',
  STAFF_EMAIL_DOMAIN: '',
  APPLICATION_ID: 'org.example.ranchrecords',
  FIREBASE_API_KEY: '',
  WEB_CLIENT_ID: '',
  IOS_CLIENT_ID: '',
  SOCIAL_LOGIN_CLIENT_ID: '',
  SOCIAL_LOGIN_REDIRECT_URI: '',
};

export const isProduction = false;
