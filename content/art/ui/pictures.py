"""Every picture of the interface: path, width, height, and the atlas that holds it.

Sizes are those of the design stage, 1334 by 750. A picture without an atlas is a file of its own; its file
may hold more pixels than its size says.
"""

TABLE = '''
start  loading/logo.png                     640  320
start  loading/jindu_1.png                 1310    9
start  loading/jindu_2.png                 1310    8
start  loading/cg_jindu_3_1.png             313  121
-      loading/logo_view.webp              1800  750
-      loading/ty_bg_1.jpg                 1800  750
-      loading/loading_bg.jpg              1800  750

game   game/blank.png                        16   16
game   game/black.png                       128  128
game   game/BlackCut.png                    820  260
game   game/BlackCut_2.png                  820  260
game   game/tip_floor.png                   650   94
game   game/game_frame.png                  582   94
game   game/guide_arrow.png                 475   71
game   game/guide_arrow_2.png               132   72
game   game/guide_light_spot.png             52   52
game   game/ShouZhi.png                      84   92
game   game/game_zhehao.png                 128  128
game   game/glow.png                        128  128
game   game/panel_paper.png                 300  200
game   game/panel_ink.png                   300  200
game   loading/16+.png                      150  200
game   loading/home_rivacy_agreement_1.png  100  100
game   loading/home_rivacy_agreement_2.png  100  100
game   EnterUI/enter_icon_floor.png         150  150
game   EnterUI/enter_icon_1.png              84   84
game   EnterUI/enter_icon_2.png              84   84
game   EnterUI/enter_icon_text_1.png         92   36
game   EnterUI/enter_icon_text_2.png         92   36
game   EnterUI/start_floor.png              515  131
game   EnterUI/start_text_1.png             300   80
game   EnterUI/start_text_2.png             300   80
game   EnterUI/pass_text.png                196   68
game   EnterUI/age_panel.png                420  570
game   EnterUI/UserAgreementUI/tips_baseboard.png    587  420
game   EnterUI/UserAgreementUI/tips_title_floor.png  587   58
game   EnterUI/UserAgreementUI/tips_close.png         44   44
game   EnterUI/UserAgreementUI/tips_frame.png         30   30
game   EnterUI/UserAgreementUI/tips_check.png         30   30
game   EnterUI/UserAgreementUI/tips_text_agree.png   110   34
game   EnterUI/UserAgreementUI/tips_text_refuse.png  110   34

gameiii  gameiii/ty_button_1.png            222   66
gameiii  gameiii/ty_button_2.png            222   66
gameiii  gameiii/ty_button_ho.png           222   66
gameiii  gameiii/go_home.png                 76   78
gameiii  gameiii/ty_return.png               76   78
gameiii  gameiii/game_zhe_hong.png          320  320
gameiii  gameiii/game_zhe_cheng.png         320  320
gameiii  gameiii/game_zhe_qing.png          320  320
gameiii  gameiii/game_tips.png              592   64
gameiii  gameiii/game_rocking_barz_floor.png        274  295
gameiii  gameiii/game_rocking_barz_frame.png        260  260
gameiii  gameiii/game_rocking_barz_1.png            104  104
gameiii  gameiii/game_rocking_barz_frame_catcher.png  260  260
gameiii  gameiii/game_rocking_barz_1_catcher.png    104  104
gameiii  gameiii/game_zhuanhuan.png          86   87
gameiii  gameiii/game_icon_check.png        128  128
gameiii  gameiii/game_icon_hide.png         128  128
gameiii  gameiii/game_icon_exhide.png       128  128
gameiii  gameiii/game_icon_install.png      128  128
gameiii  gameiii/game_icon_collect.png      128  128
gameiii  gameiii/game_icon_transform.png    128  128
gameiii  gameiii/game_icon_rescue.png       128  128
gameiii  gameiii/game_opendoor.png          128  128
gameiii  gameiii/game_closedoor.png         128  128
gameiii  gameiii/progress_floor.png         340   36
gameiii  gameiii/progress_bar_2.png         446   10
gameiii  gameiii/progress_bar_1.png         407   21
gameiii  gameiii/progress_bar_light.png      33   25
gameiii  gameiii/struggle_tap.png           225  225
gameiii  gameiii/struggle_bar_2.png         544   52
gameiii  gameiii/struggle_bar_1.png         544   52
gameiii  gameiii/struggle_light.png         460  196
'''


def pictures():
    """Path to (width, height, atlas)."""
    rows = [line.split() for line in TABLE.splitlines() if line.strip()]
    return {path: (int(w), int(h), '' if atlas == '-' else atlas) for atlas, path, w, h in rows}
