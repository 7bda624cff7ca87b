export { secrets as secureStore } from './keyValueStore';
