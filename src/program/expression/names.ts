import { shallowReactive } from 'vue'
import type { Menu, OpenMenus, TypeTokens } from '../../kit/expression/menu'
import { $service } from '../../link/service'
import { nameToken, typedToken } from '../../shared/expression'
import {
  assignmentApi,
  installationFeaturesApi,
  installationIoSetupApi,
  robotApi,
} from '../../shared/paths'
import type { Page, Search } from '../../shared/wire/pickers'
import { has } from '../../store/has'
import { t } from '../../texts'
